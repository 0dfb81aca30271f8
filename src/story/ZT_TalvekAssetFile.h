#pragma once
#include <typeinfo>

#include "engine/assets/Bundle.h"
#include "engine/object/Routine.h"
#include "engine/scenario/ScenarioFiles.h"

class ZT_TalvekComponent;

/// A file of a script, out of the bundles that are in memory for its talk: the part's first, then the common one.
class ZT_TalvekAssetFile : public ScenarioFile {
public:
    ZT_TalvekAssetFile(const ZT_TalvekComponent& pathChanger, const Info& info, const Asker& asker);

    bool isLocal() const override { return bCacheOrLocal; }
    void load(Report done, Report failed) override;
    void unload() override;

    void LoadAsset(const Ref<Asset>& asset, const Report& done, const Report& failed);
    void SetLoadError(const Text& errorMsg);
    const std::type_info& GetResourceType() const;

    Text LoadPath = none;
    Ref<Bundle> AssetBundle, SubAssetBundle;  // the common one, and the part's

private:
    Routine LoadAsyncSub(Text path, Report done, Report failed);
    Routine LoadAssetBundleAsync(Text path, Report done, Report failed);

    const bool bCacheOrLocal = true;
};
