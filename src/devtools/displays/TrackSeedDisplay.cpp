#include "devtools/displays/TrackSeedDisplay.h"
#include "common/events/EventDispatch.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/segments/TrackSegment.h"

REGISTER_TYPE(TrackSeedDisplay);

void TrackSeedDisplay::OnStart() {
    EventDispatch::RegisterInterest("ResetGameState", this, &TrackSeedDisplay::Event_ResetGameState);
}

void TrackSeedDisplay::Event_ResetGameState(AppMode) {
    m_seed = TrackGenerator::Instance() ? TrackGenerator::Instance()->Seed() : -1;
    m_trackPieceName = "(no track)";
    m_templateName = "(no tmplt)";
}

void TrackSeedDisplay::UpdateTrackInfo() {
    const Ref<TrackSegment> piece =
        Zolt::Tracker() ? TrackSegment::GetSegmentOfSpline(Zolt::Tracker()->CurrentSpline()) : nullptr;
    if (!piece) return;
    m_trackPieceName = NameOf(piece->PieceType());
    std::vector<std::string> names;
    for (const Ref<Object>& container : piece->TemplateContainers())
        if (container) names.push_back(container->Name());
    m_templateName =
        names.empty() ? "(none)" : ReplaceAll(ToLower(fmt::format("{}", fmt::join(names, ","))), "template", "");
}
