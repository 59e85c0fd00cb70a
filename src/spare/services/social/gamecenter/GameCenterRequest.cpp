/*
 * Gives each request its own tag and converts the texts that are exchanged with native code.
 */
#include "spare/services/social/gamecenter/GameCenterRequest.h"
#include "core/logging/QVOutput.h"
#include "engine/device/Device.h"
#include "engine/text/Strings.h"

namespace Quovell::GameCenter {

// Hashing a new GUID keeps the tags of simultaneous requests apart. Keep sets m_success only when
// the completion event carries this tag, and Done() is false until then.
Request::Request(Event<bool>& completed) : m_tag(int(StableHash(NewGuid()))) { Keep(completed, m_success); }

std::optional<std::vector<std::string>> Fields(std::string_view text, std::size_t count) {
    std::vector<std::string> fields = Split(text, Separator);
    return fields.size() == count ? std::optional(std::move(fields)) : std::nullopt;
}

std::optional<DateTime> ReadDate(std::string_view text) {
    for (const DateForm form : {DateForms::roundTrip, {"yyyy-MM-ddTHH:mm:ss.fffK"}, {"yyyy-MM-ddTHH:mm:ssK"}})
        if (const std::optional date = ParseDate(Trimmed(text), form))
            return date->Kind() == DateKind::Local ? date->ToUtc() : *date;
    return {};
}

std::string WriteDate(DateTime date) { return ToText(date, DateForms::roundTrip); }

void LogUnsupported(std::string_view who, std::string_view complaint) {
    QVOutput::LogError("{} - {} on platform '{}'.", who, complaint, Device::platformName());
}

}
