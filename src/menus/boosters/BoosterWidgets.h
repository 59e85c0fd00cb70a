#pragma once
#include "common/messages/Enumerations.h"
#include "core/Engine.h"
#include "engine/ui/Text.h"

// What the boosters' page is made of. The MenuBoosters tells each what to show.

namespace engine {
class Image;
class ParticleEffect;
class Sprite;
}
class QVButton;
struct StoreEntry;

// A badge that shows while a booster has a factor other than 1.
struct BoosterMultiplier {
    void Show(PowerUpType booster) const;

    Ref<Object> m_multiplierSprite;
    Ref<Text> m_multiplierValue;

    DESCRIBE(BoosterMultiplier, void, m_multiplierSprite, m_multiplierValue)
};

// The button of one kind, with the number that is left or else the price.
class BoosterDesc : public Component {
public:
    void Show(PowerUpType booster, int owned, const StoreEntry* entry, bool blocked) const;
    Ref<Sprite> Picture() const;

private:
    Ref<QVButton> m_toggleBtn;
    Ref<Image> m_image;
    Ref<Object> m_btnEnabled, m_btnDisabled, m_spinner; // it can be added; it is chosen; a purchase is pending
    Ref<Text> m_countLabel, m_costLabel;                // the price's parent is its whole display
    Ref<Object> m_ringIcon, m_KorvexIcon, m_GemIcon;
    BoosterMultiplier m_multiplier;

    DESCRIBE(BoosterDesc, Component, m_toggleBtn, m_image, m_btnEnabled, m_btnDisabled, m_spinner, m_countLabel,
             m_costLabel, m_ringIcon, m_KorvexIcon, m_GemIcon, m_multiplier)
};

// One of the three slots.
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
