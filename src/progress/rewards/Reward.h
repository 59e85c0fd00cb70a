#pragma once
#include "core/Engine.h"
#include "progress/rewards/RewardReason.h"
#include "progress/store/StorePurchases.h"

// An amount of one kind of prize, such as 500 rings. The player gets these rewards for missions and for the happiness
// of zones.
class Reward {
public:
    ENUMERATION(Prize, Rings, Prismors, Xp, Gems, Cards, Count) // Prismors are star rings

    Reward() = default;
    Reward(Prize type, int amount, std::string character = {})
        : m_type(type), m_amount(amount), m_character(std::move(character)) {}

    Prize Type() const { return m_type; }
    int Amount() const { return m_amount; }
    // If the reward is character cards, returns the id of their character.
    const std::string& Character() const { return m_character; }

    // Gives the reward to the player. Cards open a dialog even if `showDialog` is No.
    void Grant(std::string_view reason, RewardReason dialogReason, StorePurchases::ShowDialog showDialog) const;
    // Gives the player the cards of this reward. The store entry `storeID` is only a container: its contents are
    // overwritten.
    void AwardCharacterCards(std::string_view storeID, std::string_view reason, RewardReason dialogReason) const;

private:
    Prize m_type = Prize::Rings;
    int m_amount = 0;
    std::string m_character;

    DESCRIBE(Reward, void, m_type, m_amount, m_character)
};
