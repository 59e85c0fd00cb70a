#pragma once
#include "core/logging/console/QVLogConsole.h"

// Gives the developer tools access to the log window.
class LogConsoleController : public Component {
public:
    QVLogConsole& LogConsole() const { return *m_logConsole; }

private:
    Ref<QVLogConsole> m_logConsole;

    DESCRIBE(LogConsoleController, Component, m_logConsole)
};
