#include "services/platform/identity/VersionLabels.h"
#include "common/VersionIdentifiers.h"
#include "common/localisation/StringTable.h"
#include "engine/text/Strings.h"
#include "engine/ui/Text.h"
#include "services/analytics/PayloadDataProvider.h"

REGISTER_TYPE(VersionNumber);
REGISTER_TYPE(BuildNumber);

void VersionNumber::OnStart() {
    StringTable::StringsTableHandlers() += Bind<&VersionNumber::Refresh>(this);
    Refresh();
}

void VersionNumber::Refresh() const {
    if (const Ref<Text> label = GetObject().Find<Text>())
        label->SetText(StringTable::Format("OPTIONS_VERSION"_text, std::string(VersionIdentifiers::Version)));
}

void BuildNumber::OnStart() {
    StringTable::StringsTableHandlers() += Bind<&BuildNumber::Refresh>(this);
    Refresh();
}

void BuildNumber::Refresh() const {
    m_textLabel->SetText(StringTable::Format("OPTIONS_BUILD"_text, std::string(VersionIdentifiers::BundleVersion)));
}

void BuildNumber::SetExperimentGroupId() const {
    Refresh();
    const std::string& group = PayloadDataProvider::Get().ExperimentGroupId;
    if (!IsBlank(group)) m_textLabel->SetText(m_textLabel->GetText() + "\n" + group);
}
