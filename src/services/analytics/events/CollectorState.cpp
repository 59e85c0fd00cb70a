#include "services/analytics/events/CollectorState.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "common/events/LoadEvent.h"
#include "common/saves/ActiveProperties.h"
#include "common/saves/PropertyStore.h"
#include "core/collections/ReadOnlyListExtensions.h"
#include "engine/base/StartupTask.h"
#include "engine/text/PooledText.h"
#include <fmt/ranges.h>

namespace {

constexpr std::string_view Property_OneShotEvents = "OneShotEvents";

const StartupTask makeState(StartupTask::BeforeFirstScene, [] { Shared<CollectorState>(); });

}

CollectorState::CollectorState() {
    LoadEvent::RegisterInterest(this, &CollectorState::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &CollectorState::Event_OnGameDataSaveRequest);
    EventDispatch::RegisterInterest("OnRacingStateChanged", this, &CollectorState::Event_OnRacingStateChanged);
    EventDispatch::RegisterInterest("DisableGameState", this, &CollectorState::Event_DisableGameState);
}

bool CollectorState::ClaimOneShot(std::string_view code) {
    if (ReadOnlyListExtensions::Contains(m_completedOneShotEvents, code) ||
        ReadOnlyListExtensions::Contains(m_pendingOneShotEvents, code))
        return false;
    m_pendingOneShotEvents.emplace_back(code);
    if (m_pendingOneShotEvents.size() == 1) StartRoutine(*this, SaveAfterLoad());
    return true;
}

Routine CollectorState::SaveAfterLoad() {
    co_await Until(&PropertyStore::IsSaveGameLoaded);
    for (std::string& code : m_pendingOneShotEvents)
        if (!ReadOnlyListExtensions::Contains(m_completedOneShotEvents, code))
            m_completedOneShotEvents.push_back(std::move(code));
    m_pendingOneShotEvents.clear();
    PropertyStore::SaveDelayed();
}

void CollectorState::Event_OnGameDataLoaded(const ActiveProperties& save) {
    const std::string codes = save.GetString(Property_OneShotEvents);
    m_completedOneShotEvents.clear();
    for (const auto code : std::views::split(codes, ','))
        if (!code.empty()) m_completedOneShotEvents.emplace_back(code.begin(), code.end());
}

void CollectorState::Event_OnGameDataSaveRequest() {
    PropertyStore::Store(Property_OneShotEvents, FormatPooled("{}", fmt::join(m_completedOneShotEvents, ",")));
}

void CollectorState::Event_OnRacingStateChanged(bool isRacing) {
    if (isRacing) m_raceID = AppModes::RaceID();
}
