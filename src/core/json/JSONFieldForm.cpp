/*
 * Keeps one shared table from the Shape of a special type to the functions that write and read its
 * fields. Declare adds or replaces an entry, Find looks one up, and Require turns a missing entry
 * into an exception. Shapes are compared by address.
 */
#include "core/json/JSONFieldForm.h"

namespace Quovell {
namespace {

struct KnownForms {
    template <class... Types> static std::map<const Shape*, JSONFieldForm> Of() {
        return {{&ShapeOf<Types>(), JSONFieldForm::Of<Types>()}...};
    }

    // These types are in the table from the start and need no call of Declare.
    std::map<const Shape*, JSONFieldForm> byShape =
        Of<DateTime, JSONTree<>, JSONTree<JSONHashtable>, JSONTree<JSONArray>>();
};

}

void JSONFieldForm::Declare(const Shape& shape, JSONFieldForm form) { Shared<KnownForms>().byShape[&shape] = form; }

const JSONFieldForm* JSONFieldForm::Find(const Shape& shape) {
    if (shape.kind != Shape::Kind::Opaque) return nullptr;
    const auto& forms = Shared<KnownForms>().byShape;
    const auto found = forms.find(&shape);
    return found == forms.end() ? nullptr : &found->second;
}

const JSONFieldForm& JSONFieldForm::Require(const Shape& shape) {
    if (const JSONFieldForm* form = Find(shape)) return *form;
    throw std::logic_error("A record has a field, such as a map, whose type JSONFieldForm::Declare has not been told.");
}

}
