#pragma once
#include "core/Engine.h"
#include "engine/ui/lists/ListView.h"

struct CardGalleryParameters : ListViewParameters {
    int MaxColumnCount = 4;
    float HorizontalItemSpacing = 0;
    // Template for a row of cards. Its width must be that of a single card: the gallery calculates the number of
    // columns from this width.
    Ref<Rectangle> CardRowModelPrefab;
    Ref<Rectangle> CardRowTitleModelPrefab;
    float CardScaleMultiplier = 0.59f; // at 1, a card fills its space in the row
    float SheenInterval = 6;

    DESCRIBE(CardGalleryParameters, ListViewParameters, MaxColumnCount, HorizontalItemSpacing, CardRowModelPrefab,
             CardRowTitleModelPrefab, CardScaleMultiplier, SheenInterval)
};
