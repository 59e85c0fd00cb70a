#include "progress/rewards/RewardText.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/StringTable.h"
#include "progress/characters/CharacterContentManager.h"
#include "progress/store/StoreEntry.h"

namespace {
std::string Number(int each, int quantity) { return LanguageUtils::FormatNumber(std::int64_t(each) * quantity); }
const std::string& TitleOf(const StoreEntry& entry) { return StringTable::GetString(entry.m_title); }

std::string OfCurrency(const StoreEntry::Awards& awards, int quantity) {
    const std::string rings = Number(awards.m_playerRings, quantity), stars = Number(awards.m_playerStars, quantity);
    if (awards.m_playerRings > 0 && awards.m_playerStars > 0)
        return StringTable::Format("REWARD_RING_AND_STAR"_text, rings, stars);
    if (awards.m_playerRings > 0) return StringTable::Format("REWARD_MULTIPLE_RING"_text, rings);
    if (awards.m_playerGems > 0)
        return StringTable::Format("REWARD_MULTIPLE_GEM"_text, Number(awards.m_playerGems, quantity));
    if (awards.m_playerStars == 1 && quantity == 1) return StringTable::GetString("REWARD_SINGLE_STAR"_text);
    return StringTable::Format("REWARD_MULTIPLE_STAR"_text, stars);
}

std::string OfPowerUps(const StoreEntry& entry, int quantity, Strings single, Strings multiple) {
    if (entry.m_powerUpCount == 1 && quantity == 1) return StringTable::Format(single, TitleOf(entry));
    return StringTable::Format(multiple, Number(entry.m_powerUpCount, quantity), TitleOf(entry));
}
}

std::string RewardText::OfGift(const StoreEntry& entry, int quantity) {
    switch (entry.m_type) {
    case StoreEntryType::Currency: return OfCurrency(entry.m_awards, quantity);
    case StoreEntryType::PowerUp:
        return OfPowerUps(entry, quantity, "REWARD_SINGLE_POWERUP_NEW"_text, "REWARD_MULTIPLE_POWERUP_NEW"_text);
    case StoreEntryType::Upgrade:
        return StringTable::Format(entry.Has(StoreEntry::State::RewardedAd) ? "REWARD_UPGRADE_REWARDED_VIDEO"_text
                                                                            : "REWARD_UPGRADE"_text,
                                   TitleOf(entry));
    case StoreEntryType::Character: return StringTable::Format("REWARD_CHARACTER"_text, TitleOf(entry));
    case StoreEntryType::CharacterCards:
        return StringTable::Format("REWARD_CHARACTER_CARDS"_text, Number(1, quantity),
                                   CharacterContentManager::GetLocalisedName(entry.m_character));
    default: return {};
    }
}

std::string RewardText::OfWheelPrize(const StoreEntry& entry, int quantity) {
    if (entry.m_type == StoreEntryType::CharacterCards) return {};
    if (entry.m_type != StoreEntryType::PowerUp) return OfGift(entry, quantity);
    if (entry.m_identifier.starts_with("booster_"))
        return OfPowerUps(entry, quantity, "REWARD_BOOSTER"_text, "REWARD_BOOSTERS"_text);
    return OfPowerUps(entry, quantity, "REWARD_SINGLE_POWERUP"_text, "REWARD_MULTIPLE_POWERUP"_text);
}

std::string RewardText::Title(const StoreEntry& entry) {
    if (entry.m_type != StoreEntryType::Currency) return TitleOf(entry);
    return StringTable::Format(TextId(entry.m_title), Number(BaseCurrencyAmount(entry), 1));
}

int RewardText::BaseCurrencyAmount(const StoreEntry& entry) {
    const StoreEntry::Awards& awards = entry.m_awards;
    if (awards.m_baseRings > 0) return awards.m_baseRings;
    return awards.m_baseGems > 0 ? awards.m_baseGems : awards.m_baseStars;
}
