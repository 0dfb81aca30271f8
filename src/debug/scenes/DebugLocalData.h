#pragma once
#include "debug/scenes/DebugTool.h"

/// Tries the stored tables on two of them: "Save" picks rows of the list of versions, "Load" logs them; "Empty" and "Remove" do so to
/// the journal of requests.
class DebugLocalData : public DebugTool {
    COMPONENT(DebugLocalData)
public:
    Ref<Object> goSaveBtn, goLoadBtn, goEmptyBtn, goRemoveBtn;

private:
    void _updateSetup() override;
    void onControl(const Text& sName) override;
};
