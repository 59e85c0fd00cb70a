/*
 * Colours a progress bar by card rarity and builds its text. ApplyRarity picks one of four colour
 * sets, and ApplyColourParameters spreads it over the gradients, images and outlines. The text
 * does not depend on the rarity: it changes only when highlighting is on and there are enough
 * cards.
 */
#include "menus/characters/lists/CardRarityProgressBar.h"
#include "common/localisation/LanguageUtils.h"
#include "common/ui/effects/BetterOutline.h"
#include "common/ui/effects/Gradient.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "menus/characters/lists/CardColourParameters.h"

REGISTER_TYPE(CardRarityProgressBar);

namespace {

void Paint(Gradient& gradient, Colour top, Colour bottom) {
    gradient.SetTopColor(top);
    gradient.SetBottomColor(bottom);
}

}

void CardRarityProgressBar::ApplyRarity(CharacterCardRarity rarity) {
    using enum CharacterCardRarity;
    const std::pair<CharacterCardRarity, Ref<CardColourParameters>> sets[] = {{Common, m_commonColourParameters},
                                                                              {Rare, m_rareColourParameters},
                                                                              {Epic, m_epicColourParameters},
                                                                              {Legendary, m_legendaryColourParameters}};
    // Remembered because OnCreate applies the current rarity again.
    m_currentRarity = rarity;
    // A rarity without an entry leaves the colours as they are. Only the matching set is
    // dereferenced, so the others may be unset.
    for (const auto& [setRarity, colours] : sets)
        if (setRarity == rarity) ApplyColourParameters(*colours);
}

void CardRarityProgressBar::ApplyColourParameters(const CardColourParameters& colours) {
    Paint(*m_arrowGradient, colours.GradientTopColour, colours.GradientMiddleColour);
    Paint(*m_backgroundGradient, colours.GradientMiddleColour, colours.GradientBottomColour);
    Paint(*m_fillBar, colours.FillBarTopColour, colours.FillBarBottomColour);
    m_glow->SetColour(colours.GlowColour);
    m_fillBarBackground->SetColour(colours.FillBackgroundColour);
    m_backgroundOutline->SetColour(colours.BackgroundOutlineColour);
    m_progressTextOutline->SetOutlineColour(colours.TextOutlineColour);
}

// Reaching the total exactly is enough: 10 of 10 is highlighted, while 9 of 10 gets the plain text
// of ProgressBar.
std::string CardRarityProgressBar::ProgressText() const {
    if (!m_highlightEnoughCards || m_progressAmount < m_totalAmount) return ProgressBar::ProgressText();
    // The colour tag takes two hexadecimal digits per channel, so the colour is converted to whole
    // numbers first; white becomes FFFFFF. Only the collected amount is wrapped in the tag, and
    // the slash and the total keep the text's own colour.
    const Colour32 colour = ToColour32(m_highlightColour);
    return fmt::format("<Color=#{:02X}{:02X}{:02X}>{}</Color>/{}", colour.r, colour.g, colour.b,
                       LanguageUtils::FormatNumber(m_progressAmount), LanguageUtils::FormatNumber(m_totalAmount));
}
