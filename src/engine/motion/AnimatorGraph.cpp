/*
 * Turns the XML of an animator into a graph whose states and parameters are known by index. A
 * reader serves a single read: it stores the parameters, then for each layer the states and after
 * them the transitions, which look up both by name. Faults are logged, and the faulty part is
 * dropped or gets a default, but a text with another root or without a single state gives no
 * graph. At start the reader is registered for assets that end in .animator.
 */
#include "engine/motion/AnimatorGraph.h"

#include <algorithm>

#include "engine/assets/XmlFile.h"
#include "engine/base/Format.h"

// Stands outside the unnamed namespace because AnimatorGraph names it as a friend; inside, it
// would be another class without access to the private lists.
class GraphReader {
public:
    GraphReader(std::string_view xml, const AssetSource& source, std::string_view path) : file_(xml, path), source_(source) {}
    Ref<AnimatorGraph> read();

private:
    void readParameter(pugi::xml_node node);
    void readLayer(pugi::xml_node node);
    void readState(pugi::xml_node node, AnimatorGraph::Layer& layer);
    void readTransitions(pugi::xml_node node, const AnimatorGraph::Layer& layer, std::vector<AnimatorGraph::Transition>& transitions);
    bool readCondition(const Text& text, AnimatorGraph::Condition& condition);

    XmlFile file_;
    // Only referred to, so the source has to outlive the reader, which AnimatorGraph::read makes
    // and drops within one call.
    const AssetSource& source_;
    Ref<AnimatorGraph> graph_;
};

namespace {
constexpr std::pair<std::string_view, AnimatorGraph::Kind> kinds[] = {
    {"bool", AnimatorGraph::Kind::toggle},
    {"int", AnimatorGraph::Kind::whole},
    {"float", AnimatorGraph::Kind::real},
    {"trigger", AnimatorGraph::Kind::trigger},
};

template <class List>
int findNamed(const List& list, std::string_view name) {
    // Of several entries with one name the first wins; the later ones can't be reached by name.
    auto found = std::find_if(list.begin(), list.end(), [name](auto& entry) { return entry.name == name; });
    return found == list.end() ? -1 : int(found - list.begin());
}

std::optional<float> readNumber(const Text& text) {
    // Words for true and false become 1 and 0, so that parameters of every kind are kept and
    // compared as floats.
    if (auto flag = readBool(text)) return float(*flag);
    return readFloat(text);
}
}  // namespace

int AnimatorGraph::Layer::find(std::string_view state) const { return findNamed(states, state); }
int AnimatorGraph::findParameter(std::string_view name) const { return findNamed(parameters_, name); }

Ref<AnimatorGraph> AnimatorGraph::read(std::string_view xml, const AssetSource& source, std::string_view path) {
    return GraphReader(xml, source, path).read();
}

Ref<AnimatorGraph> GraphReader::read() {
    pugi::xml_node root = file_.root();
    if (!root) return {};
    if (root.name() != std::string_view("animator")) return file_.fault(root.name(), "no animator"), nullptr;

    graph_ = make<AnimatorGraph>();
    graph_->path_ = file_.path();
    // Has to come before the layers: a condition stores the index of its parameter, and one not
    // yet stored would count as unknown and cost the whole transition.
    for (pugi::xml_node node : root) readParameter(node);
    // The root is read like a layer, so states right below it form the first one. A layer without
    // states is skipped, and the next one takes its number.
    readLayer(root);
    for (pugi::xml_node node : root.children("layer")) readLayer(node);
    if (!graph_->layers_.empty()) return graph_;
    file_.fault(root.name(), "no states");
    return {};
}

void GraphReader::readParameter(pugi::xml_node node) {
    for (auto [word, kind] : kinds) {
        if (node.name() != word) continue;
        pugi::xml_attribute value = node.attribute("value");
        auto number = value ? readNumber(value.value()) : 0;
        // A value that is no number becomes 0, but the parameter is kept so that conditions still
        // find it.
        if (!number) file_.fault(value.name(), Text("no number: ") + value.value());
        graph_->parameters_.push_back({node.attribute("name").value(), kind, number.value_or(0)});
    }
}

void GraphReader::readLayer(pugi::xml_node node) {
    AnimatorGraph::Layer layer;
    for (pugi::xml_node state : node.children("state")) readState(state, layer);
    if (layer.states.empty()) return;
    size_t number = 0;  // transitions lead to states before and behind
    // Relies on readState adding one state for each node, even when its clip is missing; otherwise
    // the numbers would shift and transitions would go to the wrong state.
    for (pugi::xml_node state : node.children("state")) readTransitions(state, layer, layer.states[number++].transitions);
    for (pugi::xml_node any : node.children("any")) readTransitions(any, layer, layer.always);
    graph_->layers_.push_back(std::move(layer));
}

void GraphReader::readState(pugi::xml_node node, AnimatorGraph::Layer& layer) {
    AnimatorGraph::State state{node.attribute("name").value(), "", {}, node.attribute("speed").as_float(1), {}};
    state.clipName = state.name;
    if (pugi::xml_attribute attribute = node.attribute("clip")) {
        Text path = attribute.value();
        state.clip = source_.load<Clip>(path);
        if (!state.clip) state.clip = Resources::load<Clip>(path);
        if (!state.clip) file_.fault(attribute.name(), "no clip " + path);
        // `hero/Run` gives `Run`. Without a slash npos + 1 wraps to 0, and the whole path is the
        // name.
        state.clipName = path.substr(path.rfind('/') + 1);
    }
    layer.states.push_back(std::move(state));
}

void GraphReader::readTransitions(pugi::xml_node node, const AnimatorGraph::Layer& layer,
                                  std::vector<AnimatorGraph::Transition>& transitions) {
    for (pugi::xml_node to : node.children("to")) {
        AnimatorGraph::Transition transition{layer.find(to.attribute("state").value()), {}, 0, 0};
        if (transition.target < 0) {
            file_.fault(to.name(), Text("no state ") + to.attribute("state").value());
            continue;
        }
        Text fade = to.attribute("fade").value();
        // `25%` becomes a share of 0.25, `0.2` a fade of 0.2 seconds; what can't be read counts as
        // 0.
        if (fade.ends_with('%'))
            transition.fadeShare = readFloat(fade.substr(0, fade.size() - 1)).value_or(0) / 100;
        else
            transition.fade = readFloat(fade).value_or(0);

        pugi::xml_attribute when = to.attribute("when");
        // One bad condition drops the whole transition, since without that condition it could be
        // taken too early.
        bool isGood = true;
        for (const Text& part : split(when ? when.value() : "end", " and ")) {
            AnimatorGraph::Condition condition;
            if (readCondition(trimmed(part), condition)) {
                transition.conditions.push_back(condition);
            } else {
                isGood = false;
                file_.fault(to.name(), "no condition: " + part);
            }
        }
        if (isGood) transitions.push_back(std::move(transition));
    }
}

/// "end", "Walking", "not Walking", "Hp is 0", "Hp is not 0", "Hp above 3", "Hp below 1".
bool GraphReader::readCondition(const Text& text, AnimatorGraph::Condition& condition) {
    using Test = AnimatorGraph::Condition::Test;
    if (text == "end") return true;
    if (text.starts_with("not ")) {
        condition = {Test::is, graph_->findParameter(text.substr(4)), 0};
        return condition.parameter >= 0;
    }
    // The order counts: `Hp is not 0` also contains ` is `, which would leave `not 0` to be read
    // as a number.
    static constexpr std::pair<std::string_view, Test> tests[] = {
        {" is not ", Test::isNot}, {" is ", Test::is}, {" above ", Test::above}, {" below ", Test::below}};
    for (auto [word, test] : tests) {
        size_t at = text.find(word);
        if (at == text.npos) continue;
        auto value = readNumber(text.substr(at + word.size()));
        condition = {test, graph_->findParameter(text.substr(0, at)), value.value_or(0)};
        return value && condition.parameter >= 0;
    }
    // A bare name asks for any value but 0, just as `not` before it asks for 0.
    condition = {Test::isNot, graph_->findParameter(text), 0};
    return condition.parameter >= 0;
}

namespace {
Ref<Asset> readGraph(const AssetSource& source, const Text& path) {
    auto xml = source.bytes(path);
    return xml ? AnimatorGraph::read(*xml, source, path) : nullptr;
}
[[maybe_unused]] const bool animatorGraphRegistered = addAssetReader({&typeid(AnimatorGraph), {".animator"}, nullptr, readGraph});
}  // namespace
