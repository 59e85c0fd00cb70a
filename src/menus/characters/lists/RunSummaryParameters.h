#pragma once
#include "common/ui/effects/QVUIEffectManager.h"
#include "engine/ui/lists/ListView.h"

namespace engine {
class CanvasGroup;
class Text;
}
class RunSummaryCard;

struct RunSummaryParameters : ListViewParameters {
    // Templates
    Ref<Rectangle> CardColumnModelPrefab, EventCardModelPrefab, SeparatorModelPrefab;
    Ref<Rectangle> TemplateSpace; // of one card; as high as a row
    Ref<RunSummaryCard> RunSummaryCardPrefab;

    // The strip
    int MaximumRowCount = 1;
    float CardColumnContentPadding = 0, FirstEventCardSpacing = 0;
    int CardStackRatio = 10;
    float RegularCardScaleMultiplier = 1, EventCardScaleMultiplier = 1;
    Ref<Text> EventTitle;
    bool AlwaysShowSpotlitCards = false; // also those of which none was found

    // Its entrance, in real time
    Ref<CanvasGroup> ViewportCanvasGroup;
    float SecondsDelayBeforeShow = 0, SecondsDelayBetweenCardFades = 0, RegularCardScrollDurationSeconds = 0;
    Curve ColumnScrollCurve = Curve::Ease(0, 0, 1, 1);
    QVAudioTypes CardIntroSoundEffect = QVAudioTypes::None;

    DESCRIBE(RunSummaryParameters, ListViewParameters, CardColumnModelPrefab, EventCardModelPrefab,
             SeparatorModelPrefab, TemplateSpace, RunSummaryCardPrefab, MaximumRowCount, CardColumnContentPadding,
             FirstEventCardSpacing, CardStackRatio, RegularCardScaleMultiplier, EventCardScaleMultiplier, EventTitle,
             AlwaysShowSpotlitCards, ViewportCanvasGroup, SecondsDelayBeforeShow, SecondsDelayBetweenCardFades,
             RegularCardScrollDurationSeconds, ColumnScrollCurve, CardIntroSoundEffect)
};
