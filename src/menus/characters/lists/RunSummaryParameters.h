#pragma once
#include "common/ui/effects/QVUIEffectManager.h"
#include "engine/ui/lists/ListView.h"

namespace engine {
class CanvasGroup;
class Text;
}
class RunSummaryCard;

struct RunSummaryParameters : ListViewParameters {
    Ref<Rectangle> CardColumnModelPrefab, EventCardModelPrefab, SeparatorModelPrefab;
    // Template for the parent object of each card. The template's height determines how many rows of cards fit into the
    // list.
    Ref<Rectangle> TemplateSpace;
    Ref<RunSummaryCard> RunSummaryCardPrefab;

    int MaximumRowCount = 1;
    float CardColumnContentPadding = 0, FirstEventCardSpacing = 0;
    int CardStackRatio = 10;
    float RegularCardScaleMultiplier = 1, EventCardScaleMultiplier = 1;
    Ref<Text> EventTitle;
    bool AlwaysShowSpotlitCards = false; // show all cards of the live event, even those that the player didn't find

    // Hides the whole card list until the cards are ready to fade in.
    Ref<CanvasGroup> ViewportCanvasGroup;
    // Timing of the cards' fade-in. The delays are in real time, not in game time.
    float SecondsDelayBeforeShow = 0, SecondsDelayBetweenCardFades = 0, RegularCardScrollDurationSeconds = 0;
    Curve ColumnScrollCurve = Curve::Ease(0, 0, 1, 1);
    QVAudioTypes CardIntroSoundEffect = QVAudioTypes::None;

    DESCRIBE(RunSummaryParameters, ListViewParameters, CardColumnModelPrefab, EventCardModelPrefab,
             SeparatorModelPrefab, TemplateSpace, RunSummaryCardPrefab, MaximumRowCount, CardColumnContentPadding,
             FirstEventCardSpacing, CardStackRatio, RegularCardScaleMultiplier, EventCardScaleMultiplier, EventTitle,
             AlwaysShowSpotlitCards, ViewportCanvasGroup, SecondsDelayBeforeShow, SecondsDelayBetweenCardFades,
             RegularCardScrollDurationSeconds, ColumnScrollCurve, CardIntroSoundEffect)
};
