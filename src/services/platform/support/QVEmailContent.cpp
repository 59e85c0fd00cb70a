#include "services/platform/support/QVEmailContent.h"
#include "common/VersionIdentifiers.h"
#include "common/localisation/StringTable.h"
#include "engine/device/Device.h"
#include "engine/io/Urls.h"
#include "services/consent/VriskLegalPlugin.h"
#include "services/platform/identity/UserIdentification.h"
#include "services/server/VriskServer.h"
#include "services/social/Community.h"

REGISTER_TYPE(QVEmailContent);
REGISTER_TYPE(EmailCustomerSupport);
REGISTER_TYPE(EmailDeleteDataSupport);

namespace {

std::string Line(Strings text) { return StringTable::GetString(text) + "\n"; }

std::string Line(Strings label, std::string_view value) {
    return fmt::format("{} {}\n", StringTable::GetString(label), value);
}

std::string AccountLines() {
    const VriskServer& server = *ProcessManager::GetSystem<VriskServer>();
    const bool isConnected = server.ConnectionStatus() == VriskServer::ConnectStatus::Connected;
    std::string lines = Line(isConnected ? "SUPPORT_EMAIL_BODY_DETAIL_ACCOUNT_ID"_text
                                         : "SUPPORT_EMAIL_BODY_DETAIL_LAST_KNOWN_ACCOUNT_ID"_text,
                             server.GetLastKnownAccountId());
    if (Community::GetSocialInformation().socialsEnabled)
        lines += Line("SUPPORT_EMAIL_BODY_DETAIL_SOCIAL_IDENTIFIER"_text,
                      Community::IsAuthenticated() ? Community::SocialIdentifier()
                                                   : StringTable::GetString("NOT_APPLICABLE"_text));
    return lines + Line("SUPPORT_EMAIL_BODY_DETAIL_DEVICE_IDENTIFIER"_text, UserIdentification::PlayerID());
}

std::string DeviceLines() {
    const bool isChild =
        VriskLegalPlugin::ComplianceManagerInstance().GetAgeType() == ComplianceManager::AgeType::Under;
    return Line("SUPPORT_EMAIL_BODY_DETAIL_DEVICE_MODEL"_text, Device::model()) +
           Line("SUPPORT_EMAIL_BODY_DETAIL_DEVICE_OS"_text, Device::system()) +
           Line("SUPPORT_EMAIL_BODY_DETAIL_GAME_VERSION"_text, VersionIdentifiers::Version) +
           Line("SUPPORT_EMAIL_BODY_DETAIL_ADVERTISING_ID"_text, UserIdentification::AdvertisingID()) +
           Line(isChild ? "SUPPORT_EMAIL_BODY_DETAIL_CATEGORY_UNDER"_text
                        : "SUPPORT_EMAIL_BODY_DETAIL_CATEGORY_OVER"_text);
}

}

std::string QVEmailContent::GetEmailString() const {
    return fmt::format("mailto:{}?subject={}&body={}", Urls::EscapePart(GetEmailAddress()),
                       Urls::EscapePart(GetEmailSubject()), Urls::EscapePart(GetEmailBody()));
}

std::string EmailCustomerSupport::GetEmailAddress() const {
    return StringTable::GetString("SUPPORT_EMAIL_ADDRESS"_text);
}

std::string EmailCustomerSupport::GetEmailSubject() const {
    return StringTable::GetString("SUPPORT_EMAIL_SUBJECT"_text);
}

std::string EmailCustomerSupport::GetEmailBody() const {
    return fmt::format("{}\n{}\n{}\n{}\n", Line("SUPPORT_EMAIL_BODY_PREFIX"_text), AccountLines(), DeviceLines(),
                       Line("SUPPORT_EMAIL_BODY_SUFFIX"_text));
}

std::string EmailDeleteDataSupport::GetEmailBody() const {
    return EmailCustomerSupport::GetEmailBody() + Line("SUPPORT_EMAIL_DELETE_DATA"_text);
}
