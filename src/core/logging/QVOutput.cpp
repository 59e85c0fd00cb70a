/*
 * Sends messages along two paths. Logs and warnings go straight to the engine's Logger, while
 * errors and breadcrumbs go to the registered QVCore and are dropped if there is none. Error texts
 * can also be collected in a ScopedStringBuilder, whose buffer returns to a shared pool after use.
 * OnRuntimeMethodLoad configures the Logger once the first scene has loaded.
 */
#include "core/logging/QVOutput.h"
#include "core/config/SystemConfiguration.h"
#include "core/logging/QVOutputPlugin.h"
#include "core/platform/QVCore.h"
#include "core/platform/QVCoreConfigurationAsset.h"
#include "core/systems/ProcessManager.h"
#include "engine/base/StartupTask.h"

namespace Quovell {
namespace {

const StartupTask setUpLogger(StartupTask::AfterFirstScene, &QVOutput::OnRuntimeMethodLoad);

struct Output {
    QVOutputPluginEditor plugin;
    std::vector<std::string> spareBuffers; // reused by GetErrorScopedStringBuilder
};

// Asks the ProcessManager, because QVCore::Instance() is still null while the QVCore is being registered.
Ref<QVCore> RegisteredCore() { return ProcessManager::GetSystemSafe<QVCore>(); }

void Write(Severity severity, std::string_view message, const LogStyle& style) {
    // Repeats the check of the formatting overloads, because the plain overloads of Log and
    // LogWarning arrive here without one.
    if (!QVDebug::IsDevelopmentBuild()) return;
    Logger::Write(severity,
                  style.colour.empty() ? std::string(message)
                                       : fmt::format("<color={}>{}</color>", style.colour, message),
                  style.context ? style.context->Path() : "");
}

}

void QVOutput::Log(std::string_view message, const LogStyle& style) { Write(Severity::Log, message, style); }
void QVOutput::LogWarning(std::string_view message, const LogStyle& style) { Write(Severity::Warning, message, style); }

void QVOutput::LogError(std::string_view message) {
    if (const Ref<QVCore> core = RegisteredCore()) core->LogError(message, 0);
}

void QVOutput::Breadcrumb(std::string_view message) {
    if (const Ref<QVCore> core = RegisteredCore()) core->Breadcrumb(message);
}

void QVOutput::DevBreadcrumb(std::string_view message) {
    if (const Ref<QVCore> core = RegisteredCore()) core->DevBreadcrumb(message);
}

// Builders that are open at the same time get separate buffers. The constructor of
// ScopedStringBuilder clears the old text of a reused buffer.
ScopedStringBuilder QVOutput::GetErrorScopedStringBuilder() {
    std::string buffer;
    if (auto& spare = Shared<Output>().spareBuffers; !spare.empty()) {
        buffer = std::move(spare.back());
        spare.pop_back();
    }
    return {std::move(buffer), &OnErrorScopedStringBuilderDisposed};
}

void QVOutput::OnErrorScopedStringBuilderDisposed(std::string text) {
    // A builder that collected nothing reports no error. The report must come before the move
    // below, which takes the text away.
    if (!text.empty()) LogError(text);
    Shared<Output>().spareBuffers.push_back(std::move(text));
}

void QVOutput::TestNativeLogError() { Shared<Output>().plugin.InternalTestNativeLogError(); }

void QVOutput::OnRuntimeMethodLoad() {
    const bool development = QVDebug::IsDevelopmentBuild() || QVDebug::IsEditor();
    Shared<Output>().plugin.InternalSetDevelopmentBuild(development);
    // Development builds keep the Logger's current settings. In other builds, the configuration
    // asset decides whether the Logger is enabled at all.
    if (development) return;
    Logger::SetEnabled(SystemConfiguration::GetConfig<QVCoreConfigurationAsset>()->AllowErrorLoggingInDistribution());
    Logger::SetFilter(Severity::Error);
}

}
