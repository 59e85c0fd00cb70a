/*
 * Defines the values that the game and the server exchange, and turns them into names for text
 * output. Some enumerations count up from -1, while the others give each name its own signed
 * 32-bit number. Those numbers follow no order: Epic is less than Common, and Legendary is less
 * than both, so code must not compare or sort by them. The same number can also occur in two
 * enumerations, such as 429669962 for Gems in ResourceName and StoreSectionIdentifier, so a number
 * alone does not tell its type.
 */
#pragma once
#include "engine/base/Enumeration.h"
#include "engine/text/Numbers.h"

// Enumerations that the game shares with the game server. Never change names or values: the server uses the values, and
// saves contain the names.
namespace GameServerAPI {

// Names without a number continue from the one before: Clukka is 0 and Sealo is 6. A name inserted
// in the middle would shift those after it, so a new one needs a free value. None is 1000 here but
// -1 in PowerUpType.
ENUMERATION(AnimalFriendType, Invalid = -1, Clukka, Tweelo, Waddo, Snoof, Pomba, Hopsa, Sealo, None = 1000)
ENUMERATION(PowerUpType, None = -1, Respawn, Magnet, HeadStart, RollBoost, IncreasedAttackRange, VriskLength,
            X2Multiplier, DoubleRing, SuperHeadStart, Shield, FreeRevive, Booster_SpringBonus, Booster_EnemyComboBonus,
            Booster_RingStreakBonus, Booster_ScoreMultiplier, Booster_GoldenEnemy, Powerpill)
ENUMERATION(TrackZone, Invalid = -1, Saltmere, Temple, Beach, Verdmoor, Cloudspire, Rimeholt, Fungmoor, Deprecated1,
            Deprecated2)

ENUMERATION(AnalyticsCategory, AdOpportunity = -956785393, UIButton = 766781318)
ENUMERATION(CharacterCardRarity, Common = -353679320, Rare = 1088195316, Epic = -794607046, Legendary = -2034032688)
ENUMERATION(ConditionalHandlerOptions, KillSwitch = -615236848, EvaluationCounter = 1474344151,
            SessionCounter = 1135475808, Runs = 1230006612, XPRequirements = -1379579337,
            SpendingRequirement = 2056413653, BinaryStateSequence = 610608932)
ENUMERATION(EventOnlineMode, Offline = 413657047, OnlineToStart = -43040916)
ENUMERATION(EventStatus, Scheduled = 165001305, AboutToStart = -1605643722, Ongoing = 892306120, Ended = 1495919360,
            Closed = 197162397)
ENUMERATION(NewsfeedArticle, GenericAnnouncement = 1578762478, CustomPrefab = -2047715354)
ENUMERATION(OfferwallPlacementLocation, MainMenu = 1870216400, StoreSection = -627393259, StoreBackout = -1055240029,
            KorvexCurrencyShortfall = -814651842)
ENUMERATION(ResourceChangedEventName, ResourceGiven = -1034678739, ResourceUsed = 2126004804)
ENUMERATION(ResourceChangedField, Quantity = -1505790587, TotalQuantity = -971723997)
ENUMERATION(ResourceName, Any = 229329601, Booster = 801939016, Card = -545355112, Gems = 429669962,
            GoldRings = -682888973, PowerUp = 1513015392, Prismors = -834909552, XP = -1490064472)
ENUMERATION(KorvexShortfallOfferwallLocation, None = -1225125244, LeftButton = 1336080953, RightButton = 975746742)
ENUMERATION(StoreSectionIdentifier, None = -1225125244, Promo = -1195857996, Daily = -2043242971,
            Characters = -834034738, CharacterCards = 1523366332, Offers = -717144994, OneTimePurchases = 1482403019,
            Prismors = -834909552, Rings = -1437795656, Gems = 429669962)

namespace EnumExtentions {

// Returns the name of an enumeration value, such as "Magnet". A value without a name becomes a hexadecimal number, such
// as "0x00000011".
template <engine::NamedEnumeration E> std::string GetString(E value) {
    const std::string_view name = engine::NameOf(value);
    // Powerpill is 16, so a PowerUpType of 17 has no name and becomes "0x00000011". The cast to 32
    // unsigned bits gives negative values eight digits too: -2 becomes "0xFFFFFFFE".
    return name.empty() ? "0x" + engine::ToHexText(std::uint32_t(value), 8) : std::string(name);
}

}

}

using GameServerAPI::AnimalFriendType;
using GameServerAPI::CharacterCardRarity;
using GameServerAPI::PowerUpType;
using GameServerAPI::ResourceName;
using GameServerAPI::StoreSectionIdentifier;
using GameServerAPI::TrackZone;
