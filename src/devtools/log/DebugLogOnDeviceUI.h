#pragma once
#include "core/systems/MonoSingleton.h"

// Formats the DebugLogOnDevice as one text, with faded colours for older lines. Colours are written "[BFBFF2]...[-]".
class DebugLogOnDeviceUI : public MonoSingleton<DebugLogOnDeviceUI> {
public:
    static std::string HexColFromColor(Colour colour);
    std::string GenerateFormattedLog() const;
    std::string GenerateLogLine(std::string_view time, std::string_view message, float brightness) const;

    void UpdateLogUI() { m_logText = GenerateFormattedLog(); }
    void IncreaseFont();
    void DecreaseFont();
    void ClearLog();
    void CopyLogToClipboard() const;

    // Returns the text with the colour tags of the developer panel: "<color=#BFBFF2>...</color>".
    std::string TaggedText() const;
    float PanelFontSize() const;

private:
    int m_fontSize = 32;
    Colour TimeStampColorBright{0.75f, 0.75f, 0.95f}, TimeStampColorFaded{0.45f, 0.45f, 0.85f};
    Colour MessageColorBright = Colours::white, MessageColorFaded{0.55f, 0.55f, 0.85f};
    int m_maxMsgsToFadeOver = 10;

    std::string m_logText;

    DESCRIBE(DebugLogOnDeviceUI, MonoSingleton<DebugLogOnDeviceUI>, m_logText, m_fontSize, TimeStampColorBright,
             TimeStampColorFaded, MessageColorBright, MessageColorFaded, m_maxMsgsToFadeOver, UpdateLogUI, IncreaseFont,
             DecreaseFont, ClearLog, CopyLogToClipboard, TaggedText, PanelFontSize)
};
