#include "devtools/log/DebugLogOnDeviceUI.h"
#include "devtools/log/DebugLogOnDevice.h"
#include "engine/text/Numbers.h"
#include "services/platform/plugins/NQPlugin.h"

REGISTER_TYPE(DebugLogOnDeviceUI);

namespace {

constexpr int fontStep = 4;
constexpr float panelUnitsPerFontSize = 0.4f;

}

std::string DebugLogOnDeviceUI::HexColFromColor(Colour colour) {
    const auto byte = [](float channel) { return int(channel * 255) & 0xFF; };
    return fmt::format("{:02X}{:02X}{:02X}", byte(colour.r), byte(colour.g), byte(colour.b));
}

std::string DebugLogOnDeviceUI::GenerateLogLine(std::string_view time, std::string_view message,
                                                float brightness) const {
    return fmt::format("[{}]{}:[-] [{}]{}[-]",
                       HexColFromColor(Lerp(TimeStampColorFaded, TimeStampColorBright, brightness)), time,
                       HexColFromColor(Lerp(MessageColorFaded, MessageColorBright, brightness)), message);
}

std::string DebugLogOnDeviceUI::GenerateFormattedLog() const {
    const auto entries = DebugLogOnDevice::GetLogList();
    const int fading = std::min(m_maxMsgsToFadeOver, int(entries.size()));
    std::string text;
    for (int age = 0; const auto& [time, message] : entries)
        text += GenerateLogLine(time, message, fading > 0 ? float(fading - age++) / fading : 0) + "\n";
    return text;
}

void DebugLogOnDeviceUI::IncreaseFont() {
    if (m_fontSize <= 99) m_fontSize += fontStep;
}

void DebugLogOnDeviceUI::DecreaseFont() {
    if (m_fontSize > 6) m_fontSize -= fontStep;
}

void DebugLogOnDeviceUI::ClearLog() { DebugLogOnDevice::ClearLog(); }

void DebugLogOnDeviceUI::CopyLogToClipboard() const {
    NQPlugin::CopyToClipboard(DebugLogOnDevice::GetMultilineLogString());
}

std::string DebugLogOnDeviceUI::TaggedText() const {
    std::string tagged;
    for (std::string_view rest = m_logText; !rest.empty() && rest != "\n";) {
        std::size_t taken = 1;
        if (rest.starts_with("[-]")) {
            tagged += "</color>";
            taken = 3;
        } else if (rest.size() >= 8 && rest[0] == '[' && rest[7] == ']' && ParseHex(rest.substr(1, 6))) {
            tagged += fmt::format("<color=#{}>", rest.substr(1, 6));
            taken = 8;
        } else {
            tagged += rest[0];
        }
        rest.remove_prefix(taken);
    }
    return tagged;
}

float DebugLogOnDeviceUI::PanelFontSize() const { return m_fontSize * panelUnitsPerFontSize; }
