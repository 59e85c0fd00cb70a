#pragma once
#include "common/messages/EventStatus.h"
#include "common/messages/Iso2CountryCode.h"
#include "common/messages/schema/ConditionMessages.h"

// Messages with which the server announces live events to the player, and changes the menus during these events.
namespace GameServerAPI {

enum class TrackZone : int;

struct EventEffectClassicAnnouncement {
    std::optional<std::string> localisationIdentifier;
    float comingSoonNotificationHours = 0;
    static const MessageType s_type;
};

struct ParameterisedStringData {
    Iso2CountryCode countryCode{};
    std::optional<std::string> parameterisedString;
    static const MessageType s_type;
};

struct EventEffectTakeoverDialog {
    std::optional<std::string> uniqueId;
    std::optional<std::string> eventLocalisationIdentifier;
    int comingSoonNotificationTime = 0; // the dialog appears this many hours before the event
    std::optional<std::string> defaultButtonURL;
    MessageList<ParameterisedStringData> buttonURLOverrides;
    static const MessageType s_type;
};

struct EventEffectInterstitial {
    std::optional<std::string> uniqueId; // name of a dialog in the event's bundle
    std::optional<std::string> menuLocation;
    EventStatus triggerStatus{};
    int priority = 0;
    static const MessageType s_type;
};

struct EventEffectNewsfeedAnnouncement {
    std::optional<std::string> announcementLocID;
    std::optional<ConditionalHandlerData> displayConditions;
    float popoutTime = 0;
    static const MessageType s_type;
};

struct GenericAnnouncement {
    std::optional<std::string> headerLocID;
    std::optional<std::string> bodyLocID;
    bool storeButton = false;
    static const MessageType s_type;
};

struct CustomPrefab {
    std::optional<std::string> assetName;
    static const MessageType s_type;
};

// Never change names or values: the server uses the values.
ENUMERATION(NewsfeedArticle, GenericAnnouncement = 1578762478, CustomPrefab = -2047715354)

struct EventEffectNewsfeedArticle {
    int weighting = 0; // the newsfeed shows the lowest number first, and hides articles with a negative number
    NewsfeedArticle articleType{};
    std::optional<CustomPrefab> customPrefab;
    std::optional<GenericAnnouncement> genericAnnouncement;
    static const MessageType s_type;
};

struct EventEffectLoadingScreen {
    std::optional<std::string> assetBundle;
    std::vector<EventStatus> validEventStages;
    static const MessageType s_type;
};

struct EventEffectMainMenuBackground {
    bool enabled = false;
    static const MessageType s_type;
};

struct EventEffectTakeoverZone {
    TrackZone takeoverZone{};
    static const MessageType s_type;
};

}
