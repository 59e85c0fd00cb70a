#pragma once
#include "core/Engine.h"
#include "engine/ui/lists/ListView.h"

struct CardGalleryParameters : ListViewParameters {
    int MaxColumnCount = 4;
    float HorizontalItemSpacing = 0;
    Ref<Rectangle> CardRowModelPrefab; // as wide as one column
    Ref<Rectangle> CardRowTitleModelPrefab;
    float CardScaleMultiplier = 0.59f; // of a card that fills its space
    float SheenInterval = 6;

    DESCRIBE(CardGalleryParameters, ListViewParameters, MaxColumnCount, HorizontalItemSpacing, CardRowModelPrefab,
             CardRowTitleModelPrefab, CardScaleMultiplier, SheenInterval)
};
