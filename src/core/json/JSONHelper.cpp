/*
 * Reads a bool from a JSONBool directly, or from a JSONString by parsing its text; other nodes and
 * null give nothing.
 */
#include "core/json/JSONHelper.h"
#include "engine/text/Numbers.h"

namespace Quovell::JSONHelper {

template <> std::optional<bool> TryConvertToType(const IJsonObject* node) {
    if (const auto* flag = dynamic_cast<const JSONBool*>(node)) return flag->GetValue();
    return TryConvertToType<std::string_view>(node).and_then(engine::ParseNumber<bool>);
}

}
