/*
 * Plain data without logic: CardRarityProgressBar reads a set and passes its colours on to its
 * gradients, images and outlines.
 */
#pragma once
#include "core/Engine.h"

// The colours of a card's progress bar for one rarity.
class CardColourParameters : public Asset {
public:
    // The middle colour ends the arrow's gradient and starts the background's.
    Colour GradientTopColour, GradientMiddleColour, GradientBottomColour, GlowColour;
    Colour FillBackgroundColour, FillBarTopColour, FillBarBottomColour;
    Colour BackgroundOutlineColour, TextOutlineColour;

    DESCRIBE(CardColourParameters, Asset, GradientTopColour, GradientMiddleColour, GradientBottomColour, GlowColour,
             FillBackgroundColour, FillBarTopColour, FillBarBottomColour, BackgroundOutlineColour, TextOutlineColour)
};
