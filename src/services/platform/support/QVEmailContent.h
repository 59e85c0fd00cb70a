#pragma once
#include "core/Engine.h"

// One kind of mail that the game prepares for the player to send.
class QVEmailContent : public Asset {
public:
    virtual bool RequireServerConnection() const = 0;
    virtual std::string GetEmailAddress() const = 0;
    virtual std::string GetEmailSubject() const = 0;
    virtual std::string GetEmailBody() const = 0;

    std::string GetEmailString() const; // all of it as a "mailto:" address

    DESCRIBE(QVEmailContent, Asset)
};

// Asks for help, with all that support needs to know of account and device.
class EmailCustomerSupport : public QVEmailContent {
public:
    bool RequireServerConnection() const override { return false; }
    std::string GetEmailAddress() const override;
    std::string GetEmailSubject() const override;
    std::string GetEmailBody() const override;

    DESCRIBE(EmailCustomerSupport, QVEmailContent)
};

// Asks support to delete the account. Only the server can say for sure which that is.
class EmailDeleteDataSupport : public EmailCustomerSupport {
public:
    bool RequireServerConnection() const override { return true; }
    std::string GetEmailBody() const override;

    DESCRIBE(EmailDeleteDataSupport, EmailCustomerSupport)
};
