/*
 * Defines the field tables of the effects that announce events and change the menus. Most are
 * separate messages, each sent as the payload of an EventEffect. Others are only parts:
 * ParameterisedStringData belongs to the takeover dialog, and CustomPrefab and GenericAnnouncement
 * belong to the newsfeed article. The article and its two parts do not pass readsJson, while the
 * other types here do.
 */
#include "common/messages/schema/MenuEffectMessages.h"
#include "common/messages/MessageType.h"
#include "common/messages/TrackZone.h"

namespace GameServerAPI {

using enum MessageField::Rule;

// clang-format off: one line for each field
const MessageType EventEffectClassicAnnouncement::s_type(0x2B28244E, MessageFields<EventEffectClassicAnnouncement>{
    {0, "LocalisationIdentifier", &EventEffectClassicAnnouncement::localisationIdentifier, required},
    {1, "ComingSoonNotificationHours", &EventEffectClassicAnnouncement::comingSoonNotificationHours},
}, MessageType::readsJson);

// Also passes outsideTheFactory, as the only type here. ButtonURLOverrides names this type in its
// declaration, whereas the payload of an EventEffect can be any message and has to be recognised
// first.
const MessageType ParameterisedStringData::s_type(0x4B364F4D, MessageFields<ParameterisedStringData>{
    {0, "CountryCode", &ParameterisedStringData::countryCode},
    {1, "ParameterisedString", &ParameterisedStringData::parameterisedString, required},
}, MessageType::readsJson | MessageType::outsideTheFactory);

const MessageType EventEffectTakeoverDialog::s_type(0xC434588E, MessageFields<EventEffectTakeoverDialog>{
    {0, "UniqueId", &EventEffectTakeoverDialog::uniqueId, required},
    {1, "EventLocalisationIdentifier", &EventEffectTakeoverDialog::eventLocalisationIdentifier},
    {2, "ComingSoonNotificationTime", &EventEffectTakeoverDialog::comingSoonNotificationTime},
    {3, "DefaultButtonURL", &EventEffectTakeoverDialog::defaultButtonURL, required},
    {4, "ButtonURLOverrides", &EventEffectTakeoverDialog::buttonURLOverrides},
}, MessageType::readsJson);

// TriggerStatus and Priority are not required. Without them the status is the zero value of
// EventStatus and the priority is 0.
const MessageType EventEffectInterstitial::s_type(0xBEC3F777, MessageFields<EventEffectInterstitial>{
    {0, "UniqueId", &EventEffectInterstitial::uniqueId, required},
    {1, "MenuLocation", &EventEffectInterstitial::menuLocation, required},
    {2, "TriggerStatus", &EventEffectInterstitial::triggerStatus},
    {3, "Priority", &EventEffectInterstitial::priority},
}, MessageType::readsJson);

const MessageType EventEffectNewsfeedAnnouncement::s_type(0x4798A423, MessageFields<EventEffectNewsfeedAnnouncement>{
    {0, "AnnouncementLocID", &EventEffectNewsfeedAnnouncement::announcementLocID, required},
    {1, "DisplayConditions", &EventEffectNewsfeedAnnouncement::displayConditions, required},
    {2, "PopoutTime", &EventEffectNewsfeedAnnouncement::popoutTime},
}, MessageType::readsJson);

const MessageType GenericAnnouncement::s_type(0x36D5689E, MessageFields<GenericAnnouncement>{
    {0, "HeaderLocID", &GenericAnnouncement::headerLocID, required},
    {1, "BodyLocID", &GenericAnnouncement::bodyLocID, required},
    {2, "StoreButton", &GenericAnnouncement::storeButton},
});

const MessageType CustomPrefab::s_type(0x1BA76475, MessageFields<CustomPrefab>{
    {0, "AssetName", &CustomPrefab::assetName, required},
});

// ArticleType says which of the two nested messages to use: 1578762478 goes with
// GenericAnnouncement, -2047715354 with CustomPrefab. Neither nested message is required, because
// an article needs just the one that fits its type. Nothing in this table checks that the two
// agree, so test the optional before using it. An unset type is 0 and fits neither.
const MessageType EventEffectNewsfeedArticle::s_type(0x16FC9C9A, MessageFields<EventEffectNewsfeedArticle>{
    {0, "Weighting", &EventEffectNewsfeedArticle::weighting},
    {1, "ArticleType", &EventEffectNewsfeedArticle::articleType},
    {2, "CustomPrefab", &EventEffectNewsfeedArticle::customPrefab},
    {3, "GenericAnnouncement", &EventEffectNewsfeedArticle::genericAnnouncement},
});

const MessageType EventEffectLoadingScreen::s_type(0xD7BE29DD, MessageFields<EventEffectLoadingScreen>{
    {0, "AssetBundle", &EventEffectLoadingScreen::assetBundle, required},
    {1, "ValidEventStages", &EventEffectLoadingScreen::validEventStages, required},
}, MessageType::readsJson);

// The only row has tag 1, and there is no tag 0. Keep the number: counting from 0, as in the other
// tables, would change the message.
const MessageType EventEffectMainMenuBackground::s_type(0xA0C22211, MessageFields<EventEffectMainMenuBackground>{
    {1, "Enabled", &EventEffectMainMenuBackground::enabled},
}, MessageType::readsJson);

// The header declares TrackZone only as an enum based on int, which is enough to store a value.
// The names of the zones come from TrackZone.h, included above.
const MessageType EventEffectTakeoverZone::s_type(0x3B1D9872, MessageFields<EventEffectTakeoverZone>{
    {0, "TakeoverZone", &EventEffectTakeoverZone::takeoverZone},
}, MessageType::readsJson);
// clang-format on

}
