/*
 * Resolves the calls that a template writes and carries them out later. `readCalls` cuts the text
 * at semicolons, and `readCall` turns each piece into a component, an operation and perhaps a
 * fixed argument. All names are looked up while reading, so a run only follows the stored
 * pointers.
 */
#include "engine/object/BoundCall.h"

#include "engine/base/Format.h"

namespace {
bool has(const OperationValue& value) { return value.index() != 0; }

// The first component that has the operation wins; after a failure `call.operation` is null.
bool setTarget(BoundCall& call, Object* object, std::string_view operation) {
    if (!object) return false;
    for (Component* component : object->components()) {
        call.operation = ClassInfo::operation(*component, operation);
        if (call.operation) return call.target = component, true;
    }
    return false;
}

/// One call, such as "Page.onMenuButtonClick(3)".
bool readCall(const FieldSource& source, std::string_view text, Object& self, BoundCall& call) {
    size_t open = text.find('(');
    std::string_view path = text.substr(0, open);
    if (open != text.npos) {
        if (text.back() != ')') return false;
        // For "Page.onMenuButtonClick(3)", `open` is 22 and the size 25, so 1 character from 23 on
        // remains: "3".
        text = text.substr(open + 1, text.size() - open - 2);
    }
    // Names of objects may hold points, those of operations don't.
    size_t point = path.rfind('.');
    if (point != path.npos) {
        if (!setTarget(call, source.object(path.substr(0, point)), path.substr(point + 1))) return false;
    } else {
        Object* at = &self;
        while (at && !setTarget(call, at, path)) at = at->parent();
        if (!at) return false;
    }
    if (open == text.npos || text.empty()) return true;
    // The text is kept as it is; `operationArgument` converts it at each call.
    if (!call.operation->takesObject) return call.argument = Text(text), true;
    Ref<Object> object = source.object(text);
    call.argument = object;
    return bool(object);
}
}  // namespace

void BoundCall::operator()(Object& reporter, const OperationValue& value) const {
    Component* component = target.get();
    if (!component) return;
    if (has(argument))
        operation->call(*component, argument);
    else
        operation->call(*component, operation->takesObject ? OperationValue(Ref<Object>(&reporter)) : value);
}

// On failure, the calls read before the bad one stay in `calls`.
bool readCalls(const FieldSource& source, Object& self, std::vector<BoundCall>& calls) {
    for (const Text& part : split(source.text(), ";")) {
        Text text = trimmed(part);
        if (text.empty()) continue;
        BoundCall call;
        if (!readCall(source, text, self, call)) return false;
        calls.push_back(std::move(call));
    }
    return true;
}
