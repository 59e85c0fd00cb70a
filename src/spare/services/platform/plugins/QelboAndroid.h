#pragma once
#include "core/systems/MonoSingleton.h"

// Takes the messages by name about the publisher's login. The AppFlow does not need them: it has callbacks of its own.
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

// The publisher's own screens, which this platform does not have.
class PluginQelboAndroid : public MonoSingleton<PluginQelboAndroid> {
public:
    void GotoWebDialog(std::string_view /*address*/) {}
    void ShowLogin() {}

    DESCRIBE(PluginQelboAndroid, MonoSingleton<PluginQelboAndroid>, GotoWebDialog, ShowLogin)
};
