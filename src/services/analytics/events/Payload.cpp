#include "services/analytics/events/Payload.h"
#include "common/VersionIdentifiers.h"
#include "common/localisation/Language.h"
#include "common/localisation/QVLanguageState.h"
#include "common/time/TimeValidation.h"
#include "common/time/Utilities.h"
#include "core/json/JSONText.h"
#include "core/platform/QVCore.h"
#include "core/pools/ObjectPool.h"
#include "engine/device/Device.h"
#include "services/analytics/PayloadDataProvider.h"
#include "services/analytics/Sessions.h"
#include "services/analytics/events/EventTable.h"
#include "services/analytics/library/Analytics.h"
#include "services/platform/identity/UserIdentification.h"

namespace {

using Text = std::string_view;
namespace JSONText = Quovell::JSONText;

constexpr std::size_t valueBytes = 768, lateValueBytes = 256;

template <Text (IAnalyticsSettings::*get)() const>
constexpr auto setting = [] {
    const IAnalyticsSettings* settings = Analytics::GetAnalyticsSettings();
    return settings ? (settings->*get)() : Text();
};
template <std::string PayloadDataProvider::* value>
constexpr auto provided = [] { return Text(PayloadDataProvider::Get().*value); };

constexpr EventField session[] = {
    Late({"account_id", []() -> decltype(auto) { return UserIdentification::PlayerID(); }}),
    {"vrisk_server_account_id", provided<&PayloadDataProvider::VriskServerAccountId>},
    {"session_id", [] { return Text(Sessions::SessionID()); }},
    {"evtm", [] { return 0; }},
    {"date", [] { return Utilities::DateTimeToString(TimeValidation::GetCurrentTimeUtc()); }},
    {"client_time", [] { return TimeValidation::GetCurrentTimeUtc().UnixMilliseconds(); }},
    {"gid", setting<&IAnalyticsSettings::GameID>},
    {"client_version", [] { return VersionIdentifiers::Version; }},
    {"event_idx", [] { return Analytics::GetEventIndex(); }},
    {"environment", setting<&IAnalyticsSettings::Environment>},
    Late({"experiment_group_name", provided<&PayloadDataProvider::ExperimentGroupName>}),
    Late({"experiment_group_id", provided<&PayloadDataProvider::ExperimentGroupId>}),
    Late({"install_date", [] { return PayloadDataProvider::Get().FirstInstallDate; }}),
    Late({"boost_event_id", provided<&PayloadDataProvider::BoostEventID>}),
    Late({"boost_event_title", provided<&PayloadDataProvider::BoostEventTitle>}),
};

constexpr EventField deviceInfo[] = {
    {"platform", [] { return Text(Device::platformName()); }},
    {"region", [] { return QVCore::GetDeviceISO2CountryCode(); }},
    Late({"language", [] { return Text(QVLanguageState::GetCurrentLanguageStringLowerCase()); }}),
    {"device_type", [] { return Text(Device::model()); }},
};

Text TakeLine(Text& lines) {
    const Text line = lines.substr(0, lines.find('\n'));
    lines.remove_prefix(line.size() + 1);
    return line;
}

}

AnalyticsEventPtr Payload::Create(const EventRow& row, std::initializer_list<EventField::Value> given) {
    Payload* payload = ObjectPool<Payload>::Spawn();
    AnalyticsEventPtr event(payload);
    payload->m_row = &row;
    payload->Initialise(given);
    return event;
}

void Payload::ReleaseEvent() { ObjectPool<Payload>::Despawn(this); }

std::array<Payload::Block, 3> Payload::Blocks() const {
    return {{{"eventDetail", m_row->fields}, {"session", session}, {"deviceInfo", deviceInfo}}};
}

void Payload::Initialise(std::span<const EventField::Value> given) {
    m_values.clear();
    m_values.reserve(valueBytes);
    m_lateValues.reserve(lateValueBytes);

    auto next = given.begin();
    for (const Block& block : Blocks()) {
        for (const EventField& field : block.fields) {
            if (field.late) continue;
            if (field.read) field.read(m_values);
            else if (next != given.end() && EventField::Given(next->index()) == field.type)
                EventField::Append(m_values, *next++);
            else throw std::invalid_argument(fmt::format("{} got no fitting value for {}.", m_row->name, field.key));
            m_values += '\n';
        }
    }
    if (next != given.end()) throw std::invalid_argument(fmt::format("{} got too many values.", m_row->name));
}

bool Payload::IsLateDataReady() const {
    return UserIdentification::IsPlayerIDReady() && PayloadDataProvider::Get().IsExperimentDataSet &&
           Language::LanguageLoaded() && PayloadDataProvider::Get().IsInstallDateSet &&
           (!m_row->isLateDataReady || m_row->isLateDataReady());
}

void Payload::SetLateData() {
    m_lateValues.clear();
    for (const Block& block : Blocks()) {
        for (const EventField& field : block.fields) {
            if (!field.late) continue;
            field.read(m_lateValues);
            m_lateValues += '\n';
        }
    }
}

// Names and keys are written as they are: they contain nothing that JSON must escape.
void Payload::CreateData(std::string& json) const {
    Text values = m_values, lateValues = m_lateValues;
    json.append("{\"eventName\":\"").append(m_row->name) += '"';
    for (const Block& block : Blocks()) {
        json.append(", \"").append(block.key).append("\":{");
        JSONText::Separator separator;
        for (const EventField& field : block.fields) {
            separator.AppendTo(json);
            (json += '"').append(field.key).append("\":").append(TakeLine(field.late ? lateValues : values));
        }
        json += '}';
    }
    json += '}';
}
