#pragma once
#include "core/systems/MonoSingleton.h"

// Receives messages from the publisher's native code when the player logs in or out.
class QelboAndroid : public Component {
public:
    bool IsLogin() const { return m_isLogin; }

private:
    void OnLoginSuccess(const std::string&) { m_isLogin = true; }
    void OnLogoutSuccess(const std::string&) {}
    void OnError(const std::string&) { m_isLogin = false; }

    bool m_isLogin = false;

    DESCRIBE(QelboAndroid, Component, OnLoginSuccess, OnLogoutSuccess, OnError)
};

// Stands in for the native code that opens the publisher's own screens. Does nothing.
class PluginQelboAndroid : public MonoSingleton<PluginQelboAndroid> {
public:
    void GotoWebDialog(std::string_view /*address*/) {}
    void ShowLogin() {}

    DESCRIBE(PluginQelboAndroid, MonoSingleton<PluginQelboAndroid>, GotoWebDialog, ShowLogin)
};
