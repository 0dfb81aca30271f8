/*
 * Loads the files of a talk through a queue, one at a time. ask finds or makes the entry and puts
 * it in line, step moves the first in line to loading_ and starts it, and its report reaches
 * finish, which frees the place for the next. A file that no finder knows becomes a plain
 * ScenarioFile, whose load fails at once.
 */
#include "engine/scenario/ScenarioFiles.h"

#include "engine/assets/Resources.h"
#include "engine/base/Log.h"

namespace {
Ref<Asset> decodePlainText(std::string&& bytes, const Text&) {
    auto file = make<PlainText>();
    file->text = std::move(bytes);
    return file;
}

[[maybe_unused]] const bool plainTextsRegistered = addAssetReader({&typeid(PlainText), {".txt"}, decodePlainText});
}  // namespace

void ScenarioFile::load(Report, Report failed) {
    hasFailed = true;
    error = "nobody has found " + info.name;
    failed();
}

void ScenarioFile::unload() {
    text.clear();
    picture.clear();
    sound.clear();
    object.clear();
    isLoaded = false;
    priority = Priority::downloadOnly;
}

Ref<ScenarioFile> ScenarioFiles::ask(ScenarioFile::Kind kind, const Text& name, const ScenarioFile::Asker& asker) {
    const ScenarioFile::Info info{rootPath.empty() ? name : Text(rootPath + "/" + name), kind, storage};
    // Compared by full name only: asked for again with another kind, the first entry comes back
    // with its old kind.
    for (auto& file : files_)
        if (file->info.name == info.name) return file;
    Ref<ScenarioFile> file;
    for (auto& finder : finders_)
        if (!file) file = finder(info, asker);
    if (!file) file = make<ScenarioFile>(info);
    files_.push_back(file);
    waiting_.push_back(file);
    return file;
}

void ScenarioFiles::reload(const Ref<ScenarioFile>& file) {
    if (!std::ranges::count(files_, file) || std::ranges::count(waiting_, file) || file == loading_) return;
    file->priority = ScenarioFile::Priority::normal;
    waiting_.push_back(file);
}

void ScenarioFiles::unload(const Ref<ScenarioFile>& file) {
    file->unload();
    // A report that still comes later then no longer matches in finish and is dropped.
    if (file == loading_) loading_.clear();
    std::erase(waiting_, file);
    std::erase(files_, file);
}

void ScenarioFiles::unloadAll() {
    // Goes over a copy, because unload erases from files_.
    for (auto& file : std::vector(files_)) unload(file);
}

void ScenarioFiles::step(Tracked* owner) {
    // A load that reports at once empties loading_ again, so the loop goes on with the next file;
    // one that takes longer ends the loop. loading_ must be set before load for this to work.
    while (!loading_ && !waiting_.empty()) {
        const Ref<ScenarioFile> file = loading_ = waiting_.front();
        waiting_.erase(waiting_.begin());
        auto report = [&](bool isLoaded) { return bind(owner, [this, one = file.get(), isLoaded] { finish(one, isLoaded); }); };
        file->load(report(true), report(false));
    }
}

void ScenarioFiles::finish(ScenarioFile* file, bool isLoaded) {
    if (file != loading_.get()) return;  // its talk is over
    // Emptied before onError, so that the handler can already put the same file back with reload.
    const Ref<ScenarioFile> ended = std::exchange(loading_, {});
    if (isLoaded) return;
    if (onError) return onError(ended);
    logError(ended->error);
}
