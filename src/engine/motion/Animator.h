#pragma once
#include "engine/base/Dict.h"
#include "engine/motion/AnimatorGraph.h"
#include "engine/motion/Moving.h"
#include "engine/motion/Playback.h"

/// Moves its object and what lies below by the clips of the present states, and changes these by the rules of its graph. The
/// first layer tells name and time of the state; a second one moves other parts meanwhile.
///
///     animator->setTrigger("Damage");
class Animator : public Moving {
    COMPONENT(Animator)
public:
    const Ref<AnimatorGraph>& graph() const { return graph_; }
    void setGraph(Ref<AnimatorGraph> graph);
    ATTRIBUTE("graph", setGraph);
    float speed = 1;  // 0 freezes
    FIELD(speed);

    // Parameters keep their values until the object is hidden. Unknown ones do nothing.
    const std::vector<AnimatorGraph::Parameter>& parameters() const;
    bool getBool(std::string_view name) const { return value(name) != 0; }
    int getInt(std::string_view name) const { return int(value(name)); }
    float getFloat(std::string_view name) const { return value(name); }
    void setBool(std::string_view name, bool value) { setValue(name, value); }
    void setInt(std::string_view name, int value) { setValue(name, float(value)); }
    void setFloat(std::string_view name, float value) { setValue(name, value); }
    /// Stays set until a transition uses it.
    void setTrigger(Text name) { setValue(name, 1); }
    OPERATION(setTrigger);
    void clearTrigger(Text name) { setValue(name, 0); }
    OPERATION(clearTrigger);

    /// From a share of the state's clip on. Without a name the start state begins anew.
    void play(std::string_view state = "", float share = 0);
    /// The state is the present one from the call on, however long the fade.
    void crossFade(std::string_view state, float seconds);
    void crossFadeShare(std::string_view state, float share);  // of the clip that is left
    /// Lets changed parameters act at once.
    void evaluate();

    const Text& state() const;
    bool isIn(std::string_view state) const { return this->state() == state; }
    float time() const;  // share of the clip that has played; runs on above 1 when it loops
    /// For this animator only: the clip of that name in the graph, or of a state of that name without one.
    void replaceClip(const Text& name, Ref<Clip> clip);

protected:
    void onShow() override;
    void onHide() override;
    void step(float seconds) override;

private:
    struct Layer {
        int state = 0;
        Playback playback;
    };
    float value(std::string_view name) const;
    void setValue(std::string_view name, float value);
    void reset();
    void enter(size_t layer, int state, float share, float fade);
    void enter(std::string_view state, float share, float fade, float fadeShare);
    const AnimatorGraph::Transition* due(size_t layer) const;
    bool holds(const AnimatorGraph::Transition& transition, const Playback& playback) const;
    bool isTrigger(const AnimatorGraph::Condition& condition) const;
    bool hasTrigger(const AnimatorGraph::Transition& transition) const;

    Ref<AnimatorGraph> graph_;
    std::vector<float> values_;
    std::vector<Layer> layers_;
    Dict<Text, Ref<Clip>> replaced_;
};
