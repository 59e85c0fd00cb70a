#pragma once
#include "core/logging/console/ConsoleLogList.h"

namespace Quovell {

class QVLogConsole;
class QVLogConsoleScriptableObject;

// Draws the log window: the list of messages, the details of one message, or the settings. The QVLogConsole on the same
// object adds this component.
class QVLogConsoleWindow : public Component {
public:
    static constexpr float WindowMargin = 20;
    static constexpr std::size_t MaxLabelTextLength = 16382;

    void ScrollToEnd();

protected:
    void OnCreate() override;

private:
    void Draw();
    void DrawHeader();
    void DrawLogPanel();
    void DrawTypeToggles();
    void DrawRow(const ConsoleLogList::Entry& entry, int index);
    void DrawPageBar();
    void DrawDetails();
    void DrawGeneralSettings();
    void DrawLogPanelSettings();
    void DrawExportButton(float width);
    void TurnTo(int page);

    Ref<QVLogConsole> m_console;
    Ref<QVLogConsoleScriptableObject> m_settings;
    SupportedLogTypes m_temporaryLogTypeToExtractFromHandler = AllLogTypes;
    Vector2 m_listScroll, m_detailScroll, m_settingsScroll;
    float m_headerFontDifference = 0;

    DESCRIBE(QVLogConsoleWindow, Component)
};

}
