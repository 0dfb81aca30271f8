#pragma once
#include <variant>
#include <vector>

#include "engine/base/Dict.h"
#include "engine/draw/Sprite.h"
#include "engine/object/Callback.h"
#include "engine/sound/Sound.h"

/// A file that holds nothing but text.
struct PlainText : Asset {
    Text text;
};

/// A file that a script names. The game derives from it, since only the game knows where files lie.
class ScenarioFile : public Asset {
public:
    enum class Kind { text, picture, sound, object };
    enum class Priority { normal, downloadOnly };  // what is only downloaded does not count as loaded
    enum class Storage { server, resources };
    struct Info {
        Text name;
        Kind kind = Kind::object;
        Storage storage = Storage::server;
    };
    // Who asks for it.
    struct ForCommand { Text firstArgument; };
    struct ForPicture { Text fileName; };
    struct ForSound { Text path; };
    using Asker = std::variant<std::monostate, ForCommand, ForPicture, ForSound>;
    using Report = Callback<void()>;

    explicit ScenarioFile(Info info) : info(std::move(info)) {}

    virtual bool isLocal() const { return info.storage == Storage::resources; }
    /// Fills the slot of its kind and calls one of both, at once or later. This one knows no place to look in, and fails.
    virtual void load(Report done, Report failed);
    virtual void unload();

    Info info;
    Priority priority = Priority::normal;
    bool isLoaded = false, hasFailed = false;
    Text error;
    Ref<PlainText> text;
    Ref<Sprite> picture;
    Ref<Sound> sound;
    Ref<Asset> object;
};

/// The files of the running talk. They load one after the other, in the order in which they were asked for.
class ScenarioFiles {
public:
    using Finder = Callback<Ref<ScenarioFile>(const ScenarioFile::Info&, const ScenarioFile::Asker&)>;

    /// Finders are asked in the order in which they were added; the first answer is taken.
    void addFinder(Finder finder) { finders_.push_back(std::move(finder)); }
    Callback<void(const Ref<ScenarioFile>&)> onError;
    ScenarioFile::Storage storage = ScenarioFile::Storage::resources;  // of new files
    Text rootPath;                                                     // before the names of new files

    /// The same file for the same name, loaded or on its way.
    Ref<ScenarioFile> ask(ScenarioFile::Kind kind, const Text& name, const ScenarioFile::Asker& asker);
    void reload(const Ref<ScenarioFile>& file);
    void unload(const Ref<ScenarioFile>& file);
    void unloadAll();
    /// Begins the next load; its report ends with `owner`.
    void step(Tracked* owner);

private:
    void finish(ScenarioFile* file, bool isLoaded);

    std::vector<Finder> finders_;
    std::vector<Ref<ScenarioFile>> files_, waiting_;
    Ref<ScenarioFile> loading_;
};
