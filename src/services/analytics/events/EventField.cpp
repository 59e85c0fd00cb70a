#include "services/analytics/events/EventField.h"
#include "core/json/JSONScalar.h"
#include "core/json/JSONText.h"

namespace JSONText = Quovell::JSONText;

void EventField::Append(std::string& json, const Value& value) {
    switch (Given(value.index())) {
    case Given::Text: return JSONText::AppendString(json, std::get<std::string_view>(value));
    case Given::Whole: return JSONText::AppendInteger(json, std::get<std::int64_t>(value));
    case Given::Real: return JSONDouble::Create(std::get<double>(value))->Encode(json);
    case Given::Flag: return JSONText::AppendBool(json, std::get<bool>(value));
    }
}
