/*
 * Serves the legal files from inside the program: Open runs at program start and registers Answer,
 * which takes the versions and countries from the packaged configuration and builds the document
 * addresses from a setting.
 */
#include "services/consent/LegalHost.h"
#include "core/config/SystemConfiguration.h"
#include "core/json/JSONRecord.h"
#include "engine/base/StartupTask.h"
#include "engine/io/LocalAnswers.h"
#include "services/consent/QVComplianceConfiguration.h"
#include "services/platform/ServiceSettings.h"

namespace {

const StartupTask openHost(StartupTask::ProgramStart, &LegalHost::Open);

HttpResponse Answer(const LocalRequest& request) {
    const QVComplianceConfiguration& packaged = *SystemConfiguration::GetConfig<QVComplianceConfiguration>();
    if (request.address == LegalHost::versionFile) return {.code = 200, .body = packaged.PackagedVersion()};
    if (request.address == LegalHost::countryIndex) return {.code = 200, .body = packaged.PackagedCountryIndex()};
    if (request.address != LegalHost::documentsFile) return {.code = 404};
    // The names are appended without a separator, so the setting must bring its own, such as a
    // final slash.
    const std::string& site = ServiceSettings::documentsPage();
    return {.code = 200,
            .body = JSONRecord::Write(ComplianceLegalDocumentsAPI{site + "privacy_policy", site + "eula"})};
}

}

void LegalHost::Open() { AnswerLocally(address, &Answer); }
