#pragma once
#include "common/messages/Iso2CountryCode.h"
#include "common/messages/schema/ConditionMessages.h"

// The effects by which a live event speaks to the player, or changes the menus.
namespace GameServerAPI {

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
    int comingSoonNotificationTime = 0; // hours
    std::optional<std::string> defaultButtonURL;
    MessageList<ParameterisedStringData> buttonURLOverrides;
    static const MessageType s_type;
};

struct EventEffectInterstitial {
    std::optional<std::string> uniqueId; // the name of its template in the event's bundle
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

struct EventEffectNewsfeedArticle {
    int weighting = 0; // negative: hidden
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
