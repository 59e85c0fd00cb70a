#pragma once
#include "core/Engine.h"

class QVButton;
class QVEmailContent;

// A button that opens the player's mail program with a prepared message.
class QVEmail : public Component {
public:
    void Action_SendEmail(); // first logs in to the game server, so that the mail names the right account
    void SendEmail() const;  // opens the mail program at once, without logging in to the game server

private:
    Routine LogInAndSend();

    Ref<QVButton> m_button;
    Ref<QVEmailContent> m_emailContent;
    Ref<Object> m_noInternetObject; // shown if the mail needs the server but there is no connection; may be null

    Ref<Running> m_authenticateCoroutine;

    DESCRIBE(QVEmail, Component, m_button, m_emailContent, m_noInternetObject, Action_SendEmail, SendEmail)
};
