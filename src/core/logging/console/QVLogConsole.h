#pragma once
#include "core/logging/console/ConsoleLogList.h"

namespace Quovell {

class QVLogConsoleScriptableObject;
class QVLogConsoleWindow;
class QVLogHandler;

// The log window. Stores the messages from the QVLogHandler on the same object, and decides which parts of the window
// are visible. A QVLogConsoleWindow draws these parts.
class QVLogConsole : public Component {
public:
    void ConsoleShow();
    // If the details of an important message have opened automatically, they stay visible.
    void ConsoleHide();
    void ConsoleToggle() { m_isVisible ? ConsoleHide() : ConsoleShow(); }
    void Action_ConsoleShow() { ConsoleShow(); }
    void Action_ConsoleHide() { ConsoleHide(); }
    void Action_ConsoleToggle() { ConsoleToggle(); }
    bool IsVisible() const { return m_isVisible; }
    Listeners<>& OnConsoleOpen() { return m_onConsoleOpen; }
    Listeners<>& OnConsoleClose() { return m_onConsoleClose; }

    void ShowDetailsPanel();
    void HideDetailsPanel();
    // Returns the message whose details are open, or null.
    const ConsoleLogMessage* Details() const { return m_showsDetails ? m_detailMessage.get() : nullptr; }

    const ConsoleLogList& Lines() const { return m_lines; }
    int PageCount() const;
    int CurrentPage() const { return m_currentPage; }
    void EnableExclusionList(std::string_view name, bool enabled);

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class QVLogConsoleWindow;
    bool IsUsable() const;
    void LogMessageReceived(const QVLogMessage& message);
    void TakeUpImportantMessage();
    void SetVisible(bool visible);
    void WakeWindow();

    // If this is null, or contains no skin for the log window, the console disables itself.
    Ref<QVLogConsoleScriptableObject> m_settings;

    Ref<QVLogHandler> m_logHandler;
    Ref<QVLogConsoleWindow> m_window;
    ConsoleLogList m_lines;
    SupportedLogTypes m_logTypeToExtractFromHandler = AllLogTypes;
    std::deque<ConsoleLogList::Entry> m_importantMessages;
    ConsoleLogList::Entry m_detailMessage;
    int m_logPageElementCountLimit = 100, m_currentPage = 0;
    bool m_isVisible = false, m_showsSettings = false, m_showsDetails = false;
    bool m_isDetailImportant = false, m_hasReceivedImportant = false;
    Listeners<> m_onConsoleOpen, m_onConsoleClose;

    DESCRIBE(QVLogConsole, Component, m_settings, Action_ConsoleShow, Action_ConsoleHide, Action_ConsoleToggle)
};

}

using Quovell::QVLogConsole;
