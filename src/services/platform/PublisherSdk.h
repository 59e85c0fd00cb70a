#pragma once
#include "core/Engine.h"

// Simulates the publisher's SDK: login, exit dialog and legal documents. ServiceSettings decides how the SDK answers.
class PublisherSdk {
public:
    struct LoginCallbacks {
        Callback<void()> loginSuccess, logoutSuccess, loginError;
    };

    static void Initialise(const LoginCallbacks& callbacks) { Shared<PublisherSdk>().m_callbacks = callbacks; }
    static void ShowLogin();
    // Simulates that the player logs out in the SDK's own account screen.
    static void LogOut();
    static bool IsLoginCompleted() { return Shared<PublisherSdk>().m_loginCompleted; }
    static const std::string& OpenId();

    // Ids from the configuration of the publisher's SDK. AppId and PlatformId must contain only digits.
    static const std::string& AppId();
    static const std::string& PlatformId();
    static const std::string& ChannelId();
    static const std::string& AppKey(); // a secret: never log it

    static bool HasExitDialog();
    static void ShowExitDialog();
    // Simulates that the SDK asks the game to quit. The game reacts as if the back key had been pressed.
    static void RequestExit();

    ENUMERATION(Document, EULA, PRIVACY_POLICY, THIRD_INFORMATION = 4, APP_INFORMATION)
    // Shows the document in a ServicePanel, unless the game runs without a window.
    static void ShowDocument(Document document);
    static void ShowPermissions();

    // Writes to the log if the setting "sdk-debug-log" is on.
    static void DebugLog(std::string_view text);

private:
    static void CompleteLogin();
    static void CompleteLogout();

    LoginCallbacks m_callbacks;
    bool m_loginCompleted = false;
};
