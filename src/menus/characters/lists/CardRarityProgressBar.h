#pragma once
#include "common/messages/CharacterCardRarity.h"
#include "common/ui/widgets/ProgressBar.h"
#include "core/Engine.h"
#include <string>

namespace engine {
class Image;
class Text;
}

class BetterOutline;
class CardColourParameters;
class Gradient;

// Shows how many cards of a character the player has for the next unlock or upgrade, such as "5/10". The colours depend
// on the rarity of the cards.
class CardRarityProgressBar : public ProgressBar {
public:
    void ApplyRarity(CharacterCardRarity rarity);
    void ApplyColourParameters(const CardColourParameters& colours);

protected:
    void OnCreate() override { ApplyRarity(m_currentRarity); }
    std::string ProgressText() const override;

private:
    bool m_highlightEnoughCards = false;
    Colour m_highlightColour = Colours::white;
    Ref<CardColourParameters> m_commonColourParameters, m_rareColourParameters, m_epicColourParameters,
        m_legendaryColourParameters;
    Ref<Gradient> m_arrowGradient, m_backgroundGradient, m_fillBar;
    Ref<Image> m_glow, m_fillBarBackground;
    Ref<BetterOutline> m_backgroundOutline;
    Ref<Text> m_progressTextOutline; // text whose outline gets the colour for the rarity of the cards

    CharacterCardRarity m_currentRarity = CharacterCardRarity::Common;

    DESCRIBE(CardRarityProgressBar, ProgressBar, m_highlightEnoughCards, m_highlightColour, m_commonColourParameters,
             m_rareColourParameters, m_epicColourParameters, m_legendaryColourParameters, m_arrowGradient,
             m_backgroundGradient, m_fillBar, m_glow, m_fillBarBackground, m_backgroundOutline, m_progressTextOutline)
};
