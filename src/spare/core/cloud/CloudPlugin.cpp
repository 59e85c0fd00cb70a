#include "spare/core/cloud/CloudPlugin.h"
#include "engine/text/Numbers.h"

namespace QVCloud::Plugin {

std::vector<std::string> Cloud::RetrieveAllCloudKeys() const {
    const auto keys = std::views::keys(m_cloudProperties);
    return {keys.begin(), keys.end()};
}

std::string Cloud::StringForKey(std::string_view key) const {
    return m_cloudProperties.contains(key) ? m_cloudProperties.at(key) : "";
}

float Cloud::FloatForKey(std::string_view key) const { return ParseNumber<float>(StringForKey(key)).value_or(0); }
int Cloud::IntForKey(std::string_view key) const { return ParseNumber<int>(StringForKey(key)).value_or(0); }
bool Cloud::BoolForKey(std::string_view key) const { return ParseNumber<bool>(StringForKey(key)).value_or(true); }

void Cloud::SetFloatForKey(float value, std::string_view key) { SetStringForKey(ToText(value), key); }
void Cloud::SetIntForKey(int value, std::string_view key) { SetStringForKey(ToText(value), key); }
void Cloud::SetBoolForKey(bool value, std::string_view key) { SetStringForKey(ToText(value), key); }

}
