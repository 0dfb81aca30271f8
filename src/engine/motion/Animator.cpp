/*
 * Runs a state machine for each layer of a graph and plays the clip of the layer's current state.
 * Callers set named parameters; step advances the playbacks, lets each layer take at most one
 * transition whose conditions hold, and clears the used triggers at the end. values_ runs parallel
 * to the graph's parameters and layers_ to its layers, so both are renewed with the graph. Showing
 * enters the first state of every layer, and hiding puts the parameters back to their first
 * values.
 */
#include "engine/motion/Animator.h"

#include <algorithm>

#include "engine/base/Log.h"

REGISTER(Animator)

void Animator::setGraph(Ref<AnimatorGraph> graph) {
    graph_ = std::move(graph);
    layers_.clear();
    reset();
    if (running()) onShow();
}

// --- parameters --------------------------------------------------------------------------------------------------------------

const std::vector<AnimatorGraph::Parameter>& Animator::parameters() const {
    static const std::vector<AnimatorGraph::Parameter> nothing;
    return graph_ ? graph_->parameters() : nothing;
}

float Animator::value(std::string_view name) const {
    // An unknown name, or no graph, reads as 0; setValue ignores it.
    int number = graph_ ? graph_->findParameter(name) : -1;
    return number < 0 ? 0 : values_[number];
}

// Only stores the value: transitions look at it in the next step, or at once through evaluate,
// which steps by no time.
void Animator::setValue(std::string_view name, float value) {
    int number = graph_ ? graph_->findParameter(name) : -1;
    if (number >= 0) values_[number] = value;
}

void Animator::reset() {
    values_.clear();
    for (const AnimatorGraph::Parameter& parameter : parameters()) values_.push_back(parameter.first);
}

// --- states ------------------------------------------------------------------------------------------------------------------

void Animator::onShow() {
    layers_.resize(graph_ ? graph_->layers().size() : 0);
    for (size_t i = 0; i < layers_.size(); ++i) enter(i, 0, 0, 0);
}

void Animator::onHide() { reset(); }

void Animator::enter(size_t layer, int state, float share, float fade) {
    const AnimatorGraph::State& entered = graph_->layers()[layer].states[state];
    const Ref<Clip>* replacement = replaced_.find(entered.clipName);
    Ref<Clip> clip = replacement ? *replacement : entered.clip;
    layers_[layer].state = state;
    layers_[layer].playback.restores = true;
    // A share of 0.25 starts a clip of 2 s at 0.5 s.
    layers_[layer].playback.begin(object(), clip, clip ? share * clip->length() : 0, fade);
}

// The first layer that knows the name takes it, and the others stay as they are. An empty name
// means the first state of the first layer.
void Animator::enter(std::string_view state, float share, float fade, float fadeShare) {
    for (size_t i = 0; i < layers_.size(); ++i) {
        int number = state.empty() ? 0 : graph_->layers()[i].find(state);
        if (number < 0) continue;
        const Ref<Clip>& left = layers_[i].playback.clip();
        // fadeShare counts from the clip being left: 0.25 of a clip of 2 s adds 0.5 s of fading.
        return enter(i, number, share, fade + (left ? left->length() * fadeShare : 0));
    }
    if (graph_ && !layers_.empty()) logContent(graph_->path(), 0, "no state " + Text(state));
}

void Animator::play(std::string_view state, float share) { enter(state, share, 0, 0); }
void Animator::crossFade(std::string_view state, float seconds) { enter(state, 0, seconds, 0); }
void Animator::crossFadeShare(std::string_view state, float share) { enter(state, 0, 0, share); }
void Animator::evaluate() { step(0); }

// Goes by the first layer alone, as time() does.
const Text& Animator::state() const {
    static const Text nothing;
    return layers_.empty() ? nothing : graph_->layers()[0].states[layers_[0].state].name;
}

float Animator::time() const { return layers_.empty() ? 0 : layers_[0].playback.share(); }

// Goes by the name of the clip, not of the state, and counts from the next time a state is
// entered; a clip already playing goes on.
void Animator::replaceClip(const Text& name, Ref<Clip> clip) {
    replaced_.set(name, std::move(clip));
}

// --- transitions -------------------------------------------------------------------------------------------------------------

void Animator::step(float seconds) {
    // Kept to notice that an event during advance has called setGraph. Going on would mix the old
    // graph with new layers. The triggers noted so far need no clearing then, since setGraph and
    // onHide reset all values.
    Ref<AnimatorGraph> graph = graph_;
    std::vector<int> used;
    for (size_t i = 0; i < layers_.size(); ++i) {
        layers_[i].playback.advance(object(), seconds * speed, graph->layers()[i].states[layers_[i].state].speed);
        if (graph != graph_ || !running()) return;  // an event has changed or hidden it
        const AnimatorGraph::Transition* transition = due(i);
        if (!transition) continue;
        // A trigger that no transition uses stays set for later steps.
        for (const AnimatorGraph::Condition& condition : transition->conditions)
            if (isTrigger(condition)) used.push_back(condition.parameter);
        const Ref<Clip>& left = layers_[i].playback.clip();
        enter(i, transition->target, 0, transition->fade + (left ? left->length() * transition->fadeShare : 0));
    }
    for (int number : used) values_[number] = 0;  // only now, since other layers may go by the same trigger
}

// Transitions in always go before those of the current state, and within each list the first that
// fits wins.
const AnimatorGraph::Transition* Animator::due(size_t layer) const {
    const AnimatorGraph::Layer& rules = graph_->layers()[layer];
    const Layer& now = layers_[layer];
    // A lasting condition must not begin its state anew in every frame.
    for (const AnimatorGraph::Transition& transition : rules.always)
        if (holds(transition, now.playback) && (transition.target != now.state || hasTrigger(transition))) return &transition;
    for (const AnimatorGraph::Transition& transition : rules.states[now.state].transitions)
        if (holds(transition, now.playback)) return &transition;
    return nullptr;
}

bool Animator::isTrigger(const AnimatorGraph::Condition& condition) const {
    // The number is checked first, since a negative one is no index into the parameters.
    return condition.parameter >= 0 && graph_->parameters()[condition.parameter].kind == AnimatorGraph::Kind::trigger;
}

bool Animator::hasTrigger(const AnimatorGraph::Transition& transition) const {
    return std::any_of(transition.conditions.begin(), transition.conditions.end(), [&](auto& condition) { return isTrigger(condition); });
}

// A transition without conditions holds at once, since all_of is true for an empty list.
bool Animator::holds(const AnimatorGraph::Transition& transition, const Playback& playback) const {
    return std::all_of(transition.conditions.begin(), transition.conditions.end(), [&](const AnimatorGraph::Condition& condition) {
        using Test = AnimatorGraph::Condition::Test;
        switch (condition.test) {
            case Test::is: return values_[condition.parameter] == condition.value;
            case Test::isNot: return values_[condition.parameter] != condition.value;
            case Test::above: return values_[condition.parameter] > condition.value;
            case Test::below: return values_[condition.parameter] < condition.value;
            case Test::atEnd: return playback.share() >= 1;
        }
        return false;
    });
}
