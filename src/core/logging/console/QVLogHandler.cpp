/*
 * Captures log lines from all threads, keeps them in memory, passes them to listeners and writes
 * them to files. The logging thread filters its line and pushes it onto a lock-free stack;
 * OnUpdate later takes the whole stack, restores the order and appends the messages to
 * m_logMessages. Export and flush follow when the size limit is reached, or on pause and quit if
 * the settings select these stages. Logging threads read the settings and exclusion lists without
 * a lock, so OnCreate must have filled both before OnEnable attaches the listener.
 */
#include "core/logging/console/QVLogHandler.h"
#include "core/json/JSONRecord.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "engine/text/Strings.h"

namespace Quovell {

REGISTER_TYPE(QVLogHandler);

namespace {

std::string AsText(const QVLogMessage& line) {
    return fmt::format("{}: {}{}{}\n", LogType::Of(line.Type).name, line.Message,
                       line.HasStackTrace() ? "\nStack trace:\n" : "", line.StackTrace);
}

std::string AsJson(const QVLogMessage& line) { return JSONRecord::Write(line, JSONRecord::Layout::Indented) + "\n"; }

std::string AsMarkdown(const QVLogMessage& line) {
    const LogType& type = LogType::Of(line.Type);
    if (!line.HasStackTrace()) return fmt::format("**{}**: {}\n*****\n", type.name, line.Message);
    std::string trace = line.StackTrace;
    // A final line break would become an empty bullet in the replacement below. "a\nb\n" thus
    // turns into "a\n+ b ".
    if (trace.ends_with('\n')) trace.back() = ' ';
    return fmt::format("**<span style=\"{}\">{}</span>**: {}\n\n**Stack trace**:\n+ {}\n*****\n", type.cssStyle,
                       type.name, line.Message, ReplaceAll(trace, "\n", "\n+ "));
}

constexpr struct Format {
    ExportFormats flag;
    const char* extension;
    std::string (*write)(const QVLogMessage&);
} formats[] = {{ExportFormats::Txt, ".txt", &AsText},
               {ExportFormats::Json, ".json", &AsJson},
               {ExportFormats::Markdown, ".md", &AsMarkdown}};

// Returns a path at which no exported file exists yet, without the extension.
std::string FreePath(const std::string& folder) {
    const std::string stamped = Paths::Join(folder, ToText(DateTime::LocalNow(), {"M-d-yyyy_h-mm-sstt"}));
    for (int number = 1;; ++number) {
        const std::string path = number == 1 ? stamped : fmt::format("{}_{}", stamped, number);
        // Checks the extensions of unselected formats too, so one number fits all files of an
        // export. The first suffix is _2.
        if (std::ranges::none_of(formats, [&](const Format& format) { return Files::Exists(path + format.extension); }))
            return path;
    }
}

}

// Frees the elements that are still queued; their messages are dropped.
QVLogHandler::~QVLogHandler() { TakeQueued(); }

void QVLogHandler::OnCreate() {
    ProcessManager::RegisterSystem(this);
    if (m_settingsAsset) {
        // Without an asset or an entry for this platform, the default setting stays.
        if (const QVLogHandlerSetting* setting = m_settingsAsset->GetPlatformSetting()) m_currentSetting = *setting;
        // Constructs each element in place, because its atomic field can be neither copied nor
        // moved.
        for (const ExclusionList& list : m_settingsAsset->LogExclusionList()) m_exclusionLists.emplace_back(list);
    }
    m_logMessages.reserve(GetEstimatedLogMessagesCount());
}

void QVLogHandler::OnEnable() {
    Logger::SetThreadListener([this](const LogLine& line) { LogMessageReceiveThreaded(line); });
}

void QVLogHandler::OnDisable() { Logger::SetThreadListener({}); }

void QVLogHandler::OnDestroy() { ProcessManager::UnregisterSystem(this); }

int QVLogHandler::GetEstimatedLogMessagesCount() const {
    // A limit of 5 MB gives 5000 messages; without a limit, the default of 10 MB gives 10000.
    const int limit = m_currentSetting.m_maxLogSizeInMB;
    return (limit > 0 ? limit : DefaultLogSizeInMB) * AverageLogMessagesPerMB;
}

void QVLogHandler::EnableExclusionList(std::string_view name, bool enabled) {
    // Only the first list of that name is switched; an unknown name changes nothing.
    const auto found =
        std::ranges::find_if(m_exclusionLists, [&](const Exclusion& it) { return it.list.Name == name; });
    if (found != m_exclusionLists.end()) found->enabled = enabled;
}

bool QVLogHandler::IsExcluded(std::string_view message) const {
    // The comparison is case-sensitive, and an empty fragment matches every message.
    const auto isInMessage = [&](const std::string& fragment) { return message.contains(fragment); };
    return std::ranges::any_of(m_exclusionLists, [&](const Exclusion& exclusion) {
        return exclusion.enabled && std::ranges::any_of(exclusion.list.Exclusions, isInMessage);
    });
}

void QVLogHandler::LogMessageReceiveThreaded(const LogLine& line) {
    if (!Includes(m_currentSetting.m_logTypeSupported, line.severity) || IsExcluded(line.text)) return;
    const bool keepsTrace = Includes(m_currentSetting.m_stackTraceExtractionPerLogType, line.severity);
    auto* queued = new Queued{{line.severity, line.text, keepsTrace ? line.stack : ""}, m_logQueue};
    // If another thread was faster, the failed exchange stores the new head in queued->earlier, so
    // the next attempt needs no work in the loop body.
    while (!m_logQueue.compare_exchange_weak(queued->earlier, queued)) {
    }
}

std::vector<QVLogMessage> QVLogHandler::TakeQueued() {
    std::vector<QVLogMessage> messages;
    // The exchange detaches the whole chain in one step, so no other thread can reach these
    // elements any more. The argument of reset is read before the old element is deleted.
    for (std::unique_ptr<Queued> queued(m_logQueue.exchange(nullptr)); queued; queued.reset(queued->earlier))
        messages.push_back(std::move(queued->message));
    // The stack yields the newest message first.
    std::ranges::reverse(messages);
    return messages;
}

// Moves the queued messages to m_logMessages, and notifies the listeners. Messages that a listener logs meanwhile are
// queued for the next call.
void QVLogHandler::ListQueued() {
    for (const QVLogMessage& message : TakeQueued()) {
        m_currentLogByteSize += message.Message.size() + message.StackTrace.size();
        m_logMessages.push_back(message);
        // An exception from a listener must not keep the remaining messages from being listed.
        try {
            m_onLogMessageReceived(message);
        } catch (...) {
            LogCaught("a listener of the log capture");
        }
    }
}

void QVLogHandler::OnUpdate() {
    ListQueued();
    // Computed in 64 bits, because 3000 MB, for example, would overflow a 32-bit int.
    const std::int64_t limit = std::int64_t(m_currentSetting.m_maxLogSizeInMB) * BytesPerMB;
    if (limit <= 0 || m_currentLogByteSize < limit) return;
    LogExport();
    LogFlush();
}

void QVLogHandler::ExportAt(ExportStages stage) {
    if (!HasFlag(m_currentSetting.m_logExportStage, stage)) return;
    // Includes messages that arrived since the last update. The flush below keeps a pause followed
    // by a quit from exporting the same messages twice.
    ListQueued();
    LogExport();
    LogFlush();
}

void QVLogHandler::LogExport() {
    // Chosen once, before any file is written, so that all formats share the name.
    const std::string path = FreePath(Paths::Join(Folders::Data(), m_currentSetting.m_exportPath));
    for (const Format& format : formats) {
        if (!HasFlag(m_currentSetting.m_logExportFormat, format.flag)) continue;
        std::string text;
        for (const QVLogMessage& message : m_logMessages) text += format.write(message);
        if (const Result<> written = Files::Write(path + format.extension, text); !written)
            QVOutput::LogError("The log could not be exported: {}", written.error());
    }
}

void QVLogHandler::LogFlush() {
    m_logMessages.clear();
    // Must be reset together with the list, whose text size it sums up.
    m_currentLogByteSize = 0;
}

}
