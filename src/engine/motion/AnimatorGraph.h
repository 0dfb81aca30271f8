#pragma once
#include "engine/motion/Clip.h"

/// The states of an animator with their clips, the transitions between them and the parameters that these ask for. Written as
/// XML (see docs/animation.md), shared by all animators that follow it.
class AnimatorGraph : public Asset {
public:
    enum class Kind { toggle, whole, real, trigger };
    struct Parameter {
        Text name;
        Kind kind;
        float first;  // value
    };
    struct Condition {
        enum class Test { is, isNot, above, below, atEnd };
        Test test = Test::atEnd;
        int parameter = -1;
        float value = 0;
    };
    struct Transition {
        int target;  // state
        std::vector<Condition> conditions;
        float fade;       // seconds
        float fadeShare;  // or a share of the state that is left
    };
    struct State {
        Text name;
        Text clipName;  // by which the clip can be replaced
        Ref<Clip> clip;
        float speed;
        std::vector<Transition> transitions;
    };
    struct Layer {
        std::vector<State> states;  // it starts in the first
        std::vector<Transition> always;  // from any state

        int find(std::string_view state) const;
    };

    /// Faults are logged with file and line and left out; a text that is no animator gives none.
    static Ref<AnimatorGraph> read(std::string_view xml, const AssetSource& source, std::string_view path);

    const Text& path() const { return path_; }  // for the log
    const std::vector<Parameter>& parameters() const { return parameters_; }
    int findParameter(std::string_view name) const;
    const std::vector<Layer>& layers() const { return layers_; }  // at least one, with at least one state

private:
    friend class GraphReader;
    Text path_;
    std::vector<Parameter> parameters_;
    std::vector<Layer> layers_;
};
