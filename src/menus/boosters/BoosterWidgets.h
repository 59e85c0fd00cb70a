#pragma once
#include "common/messages/PowerUpType.h"
#include "core/Engine.h"
#include "engine/ui/Text.h"

namespace engine {
class Image;
class ParticleEffect;
class Sprite;
}
class QVButton;
struct StoreEntry;

// A badge with the factor of a booster, such as "x2". Hidden if the factor is 1.
struct BoosterMultiplier {
    void Show(PowerUpType booster) const;

    Ref<Object> m_multiplierSprite;
    Ref<Text> m_multiplierValue;

    DESCRIBE(BoosterMultiplier, void, m_multiplierSprite, m_multiplierValue)
};

// The button that selects one kind of booster. Shows how many the player owns, or the price if the player owns none.
class BoosterDesc : public Component {
public:
    void Show(PowerUpType booster, int owned, const StoreEntry* entry, bool blocked) const;
    Ref<Sprite> Picture() const;

private:
    Ref<QVButton> m_toggleBtn;
    Ref<Image> m_image;
    // m_btnEnabled is shown if the booster isn't selected, m_btnDisabled if it is selected, and m_spinner during a
    // purchase.
    Ref<Object> m_btnEnabled, m_btnDisabled, m_spinner;
    Ref<Text> m_countLabel, m_costLabel; // the parent of m_costLabel is hidden if there is no price to show
    Ref<Object> m_ringIcon, m_KorvexIcon, m_GemIcon;
    BoosterMultiplier m_multiplier;

    DESCRIBE(BoosterDesc, Component, m_toggleBtn, m_image, m_btnEnabled, m_btnDisabled, m_spinner, m_countLabel,
             m_costLabel, m_ringIcon, m_KorvexIcon, m_GemIcon, m_multiplier)
};

// One of the three slots for selected boosters.
class SlotDesc : public Component {
public:
    void Show(PowerUpType booster, Ref<Sprite> picture) const;
    Ref<ParticleEffect> SelectionEffect() const { return m_particleSelected; }

private:
    Ref<Image> m_image;
    Ref<Object> m_emptySlot, m_removeBtn;
    Ref<QVButton> m_selectedHint;
    Ref<ParticleEffect> m_particleSelected;
    BoosterMultiplier m_multiplier;

    DESCRIBE(SlotDesc, Component, m_image, m_emptySlot, m_removeBtn, m_selectedHint, m_particleSelected, m_multiplier)
};
