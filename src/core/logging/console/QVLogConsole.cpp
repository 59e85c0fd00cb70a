/*
 * Decides what the log window shows and when it has to be active. While the console is enabled,
 * LogMessageReceived sorts each incoming message: ignored texts are only counted, important ones
 * also wait for attention, and the rest go to the list. TakeUpImportantMessage later opens the
 * console for the waiting ones. Methods that change what is visible end in WakeWindow, which
 * enables the window component if something needs it.
 */
#include "core/logging/console/QVLogConsole.h"
#include "core/logging/console/QVLogConsoleScriptableObject.h"
#include "core/logging/console/QVLogConsoleWindow.h"
#include "core/logging/console/QVLogHandler.h"

namespace Quovell {

REGISTER_TYPE(QVLogConsole);

bool QVLogConsole::IsUsable() const { return m_logHandler && m_settings && m_settings->m_consoleSkin; }

void QVLogConsole::OnCreate() {
    m_logHandler = GetObject().Find<QVLogHandler>();
    // Leaves m_window null, which OnEnable uses as the sign that the set-up failed.
    if (!IsUsable()) return SetEnabled(false);
    // PageCount divides by this limit, so it must be at least 1.
    m_logPageElementCountLimit = std::max(m_settings->m_logPageElementCountDefaultLimit, 1);
    m_lines.Display(m_settings->m_defaultLogTypesToDisplay);
    m_window = GetObject().Add<QVLogConsoleWindow>();
    m_window->SetEnabled(false);
}

void QVLogConsole::OnEnable() {
    if (!m_window) return SetEnabled(false);
    m_logHandler->OnLogMessageReceived().Add(Bind<&QVLogConsole::LogMessageReceived>(this));
    WakeWindow();
}

void QVLogConsole::OnDisable() {
    // The handler and the window can be null here, because OnCreate may have given up before it
    // found or made them.
    if (m_logHandler) m_logHandler->OnLogMessageReceived().Remove(Bind<&QVLogConsole::LogMessageReceived>(this));
    if (m_window) m_window->SetEnabled(false);
}

void QVLogConsole::WakeWindow() {
    // Waiting important messages also keep the window enabled, even while the console is hidden.
    const bool isNeeded = m_isVisible || Details() || m_hasReceivedImportant || !m_importantMessages.empty();
    if (m_window) m_window->SetEnabled(Enabled() && isNeeded);
}

void QVLogConsole::EnableExclusionList(std::string_view name, bool enabled) {
    m_logHandler->EnableExclusionList(name, enabled);
}

void QVLogConsole::LogMessageReceived(const QVLogMessage& message) {
    if (const ConsoleLogList::Entry ignored = m_lines.FindIgnored(message.Message)) {
        ++ignored->NumberOfTimesLogged;
        return;
    }
    // The queue of important messages and the list share this entry, so both see the same count.
    const ConsoleLogList::Entry entry = m_lines.Wrap(message);
    if (Includes(m_settings->m_importantLogTypesToDisplay, message.Type)) {
        if (m_settings->m_showDetailedViewOnImportantLogType) m_importantMessages.push_back(entry);
        else m_hasReceivedImportant = true;
        WakeWindow();
    }
    if (Includes(m_logTypeToExtractFromHandler, message.Type)) m_lines.Add(entry);
}

void QVLogConsole::TakeUpImportantMessage() {
    // Details that are already open are not replaced. The next important message waits until they
    // are closed.
    if (Details() || (m_importantMessages.empty() && !m_hasReceivedImportant)) return;
    m_hasReceivedImportant = false;
    // Drops messages whose text has been ignored since they arrived.
    std::erase_if(m_importantMessages,
                  [this](const auto& entry) { return bool(m_lines.FindIgnored(entry->LogMessage.Message)); });
    // Must be set before ConsoleShow, because SetVisible closes details that are not marked as
    // important.
    m_showsDetails = m_isDetailImportant = !m_importantMessages.empty();
    if (m_showsDetails) {
        m_detailMessage = m_importantMessages.front();
        m_importantMessages.pop_front();
    }
    ConsoleShow();
}

int QVLogConsole::PageCount() const {
    // Rounds up: with a limit of 100, 250 messages need (250 + 99) / 100 = 3 pages, and an empty
    // list has 0.
    return (int(m_lines.Displayed().size()) + m_logPageElementCountLimit - 1) / m_logPageElementCountLimit;
}

void QVLogConsole::SetVisible(bool visible) {
    m_isVisible = visible;
    m_showsSettings = false;
    m_showsDetails &= m_isDetailImportant;
    WakeWindow();
}

void QVLogConsole::ConsoleShow() {
    if (!Enabled()) return;
    SetVisible(true);
    if (m_settings->m_alwaysOpenOnMostRecentPage) {
        // Pages count from 0. For an empty list, max turns -1 into page 0.
        m_currentPage = std::max(PageCount() - 1, 0);
        m_window->ScrollToEnd();
    }
    m_onConsoleOpen();
}

void QVLogConsole::ConsoleHide() {
    SetVisible(false);
    m_onConsoleClose();
}

void QVLogConsole::ShowDetailsPanel() {
    m_showsDetails = true;
    WakeWindow();
}

void QVLogConsole::HideDetailsPanel() {
    // Also clears the important mark, so details that are opened by hand later close together with
    // the console.
    m_showsDetails = m_isDetailImportant = false;
    WakeWindow();
}

}
