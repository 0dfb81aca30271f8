/*
 * Turns one file request of a script into a path inside bundles that are already in memory and
 * delivers the asset from there. The constructor fixes the path by the kind of asker; load then
 * runs two chained routines that end in LoadAsset, which puts the asset into the slot for its kind
 * and reports through done or failed. Both bundle references are fetched anew at each load and
 * dropped again by unload.
 */
#include "story/ZT_TalvekAssetFile.h"

#include "core/AssetBundleMng.h"
#include "engine/assets/Template.h"
#include "story/ZT_TalvekComponent.h"
#include "story/ZT_TalvekMng.h"

namespace {
constexpr char RESOURCE_ERROR[] = "LoadResource Error", TYPE_ERROR[] = "AssetBundleType Error";

// "a/b.png" gives "b.png"; a name without a slash comes back whole.
Text fileNameOf(const Text& path) { return path.substr(path.rfind('/') + 1); }

bool holdsFile(const Ref<Bundle>& bundle, const Text& fileName) {
    return bundle && std::ranges::any_of(bundle->names(), [&](const Text& name) { return equalNoCase(fileNameOf(name), fileName); });
}

// A null asset or one of another type leaves the slot null and gives false, so an older value does
// not outlive a failed reload.
template <class T>
bool takeInto(Ref<T>& slot, const Ref<Asset>& asset) {
    slot = dynamic_cast<T*>(asset.get());
    return bool(slot);
}
}  // namespace

ZT_TalvekAssetFile::ZT_TalvekAssetFile(const ZT_TalvekComponent& pathChanger, const Info& info, const Asker& asker) : ScenarioFile(info) {
    // The parameter hides the member of the same name, hence this->.
    this->info.storage = Storage::resources;
    const Text& root = pathChanger.RootPath();
    // Root "Talk" and file "a.png" make "Talk/a.png"; an empty root adds no slash.
    const Text folder = root.empty() || root.ends_with('/') ? root : Text(root + "/");
    // At most one of the three matches. If none does, LoadPath stays none and the load ends in
    // RESOURCE_ERROR.
    if (auto* command = std::get_if<ForCommand>(&asker)) LoadPath = folder + command->firstArgument;
    if (auto* graphic = std::get_if<ForPicture>(&asker)) LoadPath = folder + graphic->fileName;
    if (auto* clip = std::get_if<ForSound>(&asker)) {
        const Text name = fileNameOf(clip->path);
        // "voice/v01.ogg" becomes "v01": a sound is asked for without root, folder or extension.
        LoadPath = name.substr(0, name.rfind('.'));
    }
}

void ZT_TalvekAssetFile::load(Report done, Report failed) {
    AssetBundle = AssetBundleMng::getAssetBundle(ZT_TalvekMng::sAssetPathCommon);
    SubAssetBundle = AssetBundleMng::getAssetBundle(ZT_TalvekMng::sAssetPathPart);
    // A reload must start clean, as LoadAsset picks its report by hasFailed alone.
    isLoaded = hasFailed = false;
    const Report complete = bind(this, [this, done] {
        isLoaded = priority != Priority::downloadOnly;
        done();
    });
    const Report fail = bind(this, [this, failed] {
        hasFailed = true;
        failed();
    });
    LoadAsyncSub(LoadPath, complete, fail);
}

Routine ZT_TalvekAssetFile::LoadAsyncSub(Text path, Report done, Report failed) {
    co_await nextFrame();  // a failure inside the jump would lose its dialog to the talk's start, which closes all windows
    co_await LoadAssetBundleAsync(path, done, failed);
}

Routine ZT_TalvekAssetFile::LoadAssetBundleAsync(Text path, Report done, Report failed) {
    if (path.isNone()) co_return LoadAsset({}, done, failed);
    const Ref<Bundle> bundle = holdsFile(SubAssetBundle, path) ? SubAssetBundle : AssetBundle;
    // No retry would bring a bundle that is not to be had: the talk goes on without what it may have held.
    if (!bundle || (!SubAssetBundle && !bundle->has(path))) co_return done();
    if (!bundle->has("", GetResourceType())) {
        SetLoadError(TYPE_ERROR);
        co_return failed();
    }
    // Shared, so that an answer still has a place to go when the routine was stopped meanwhile;
    // the optional tells "no answer yet" from an answer of null.
    auto arrived = std::make_shared<std::optional<Ref<Asset>>>();
    const bool isPieced = info.kind == Kind::picture && !bundle->has(path, typeid(Sprite));
    bundle->loadLater(path, isPieced ? typeid(Template) : GetResourceType(), bind(this, [arrived](Ref<Asset> asset) { *arrived = asset; }));
    co_await until([&arrived] { return arrived->has_value(); });
    LoadAsset(**arrived, done, failed);
}

// The change of kind lasts, so a later reload asks for a Template at once.
void ZT_TalvekAssetFile::LoadAsset(const Ref<Asset>& asset, const Report& done, const Report& failed) {
    // A picture that is put together from pieces is a template.
    if (info.kind == Kind::picture && dynamic_cast<Template*>(asset.get())) info.kind = Kind::object;
    const bool fits = info.kind == Kind::text      ? takeInto(text, asset)
                      : info.kind == Kind::sound   ? takeInto(sound, asset)
                      : info.kind == Kind::picture ? takeInto(picture, asset)
                                                   : takeInto(object, asset);
    if (!fits) SetLoadError(RESOURCE_ERROR);
    hasFailed ? failed() : done();
}

void ZT_TalvekAssetFile::SetLoadError(const Text& errorMsg) {
    error = errorMsg + " : load from " + LoadPath;
    hasFailed = true;
}

const std::type_info& ZT_TalvekAssetFile::GetResourceType() const {
    switch (info.kind) {
        case Kind::text: return typeid(PlainText);
        case Kind::picture: return typeid(Sprite);
        case Kind::sound: return typeid(Sound);
        default: return typeid(Template);
    }
}

void ZT_TalvekAssetFile::unload() {
    // Stopped first, or a routine waiting for its asset could still report after the unload.
    Routine::stopAll(this);
    ScenarioFile::unload();
    AssetBundle.clear();
    SubAssetBundle.clear();
}
