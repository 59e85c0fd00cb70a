#include "services/analytics/AnalyticsSettings.h"
#include "common/Quitting.h"
#include "engine/base/StartupTask.h"
#include "engine/io/LocalAnswers.h"
#include "services/consent/VriskLegalPlugin.h"
#include "services/platform/ServiceSettings.h"
#include "services/server/VriskServer.h"

namespace {

const StartupTask openReceiver(StartupTask::ProgramStart, [] {
    AnswerLocally(AnalyticsSettings::localReceiver,
                  [](const LocalRequest&) { return HttpResponse{.code = 200, .body = "{}"}; });
});

bool IsHighFrequencyWindowOpen(GameServerAPI::AnalyticsCategory category) {
    const Ref<VriskServer> server = ProcessManager::GetSystemSafe<VriskServer>();
    if (!server) return false;
    const std::vector<GameData_Analytics>& windows = server->GetGameData().Analytics();
    const auto window = std::ranges::find(windows, category, &GameData_Analytics::category);
    return window != windows.end() && window->IsHighFrequencyAnalyticsActive();
}

}

std::string_view AnalyticsSettings::ServerBaseURL() const { return ServiceSettings::analytics(); }

bool AnalyticsSettings::SendData() const { return !ServiceSettings::analyticsToFile(); }

bool AnalyticsSettings::IsAnalyticsEventsSendingAllowed() const { return VriskLegalPlugin::AccessGranted(); }

bool AnalyticsSettings::IsAnalyticsEventToManualQueueCollectionEnabled(int category) const {
    return IsHighFrequencyWindowOpen(GameServerAPI::AnalyticsCategory(category)) ||
           std::ranges::find(m_alwaysCollected, category) != m_alwaysCollected.end();
}

bool AnalyticsSettings::IsApplicationQuitting() const { return Quitting::IsQuitting(); }
