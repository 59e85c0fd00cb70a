#pragma once
#include "core/Engine.h"
#include "progress/rewards/RewardReason.h"
#include "progress/store/StorePurchases.h"

// So much of one kind of prize: what a mission or a step of a zone's happiness pays.
class Reward {
public:
    ENUMERATION(Prize, Rings, Prismors, Xp, Gems, Cards, Count) // Prismors are star rings

    Reward() = default;
    Reward(Prize type, int amount, std::string character = {})
        : m_type(type), m_amount(amount), m_character(std::move(character)) {}

    Prize Type() const { return m_type; }
    int Amount() const { return m_amount; }
    const std::string& Character() const { return m_character; } // the id of him whose cards it gives

    // Cards are always announced.
    void Grant(std::string_view reason, RewardReason dialogReason, StorePurchases::ShowDialog showDialog) const;
    // Through that entry of the catalogue, which is filled for the purpose.
    void AwardCharacterCards(std::string_view storeID, std::string_view reason, RewardReason dialogReason) const;

private:
    Prize m_type = Prize::Rings;
    int m_amount = 0;
    std::string m_character;

    DESCRIBE(Reward, void, m_type, m_amount, m_character)
};
