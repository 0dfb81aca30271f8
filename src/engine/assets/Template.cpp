/*
 * Turns stored XML into a loose object tree and hands out copies of it. It registers for the main
 * thread, not for a worker, because a template may load others while it is read. The roots are raw
 * pointers that the template owns and frees itself; copies come from the first one.
 */
#include "engine/assets/Template.h"

#include "engine/assets/TreeReader.h"
#include "engine/base/Log.h"

namespace {
Ref<Asset> readTemplate(const AssetSource& source, const Text& path) {
    auto xml = source.bytes(path);
    return xml ? Template::read(*xml, source, path) : nullptr;
}

[[maybe_unused]] const bool templateRegistered = addAssetReader({&typeid(Template), {".prefab"}, nullptr, readTemplate});
}  // namespace

Ref<Template> Template::read(std::string_view xml, const AssetSource& source, std::string_view path) {
    // For "Menus/Main.prefab" the name is "Main". Without a slash npos + 1 wraps to 0, so the
    // whole path counts.
    std::string_view file = path.substr(path.rfind('/') + 1);
    Text name = file.substr(0, file.rfind('.'));
    std::vector<Object*> roots = TreeReader(xml, source, path, name).read();
    return roots.empty() ? nullptr : make<Template>(roots.size() == 1 ? roots[0]->name() : name, std::move(roots));
}

Template::~Template() {
    for (Object* root : roots_) Object::freeLoose(root);
}

Ref<Object> Template::instantiate(Object* parent) const { return roots_[0]->copy(parent); }

Ref<Object> Template::instantiateChild(std::string_view path, Object* parent) const {
    Ref<Object> child = roots_[0]->child(path);
    return child ? child->copy(parent) : nullptr;
}

Ref<Object> instantiate(std::string_view path, Object* parent) {
    Ref<Template> found = Resources::load<Template>(path);
    if (!found) logError("no template " + Text(path));
    return found ? found->instantiate(parent) : nullptr;
}
