#include "core/logging/LogListener.h"
#include "core/platform/QVCore.h"
#include "core/systems/SystemRef.h"
#include "engine/base/StartupTask.h"
#include "engine/device/Device.h"

namespace Quovell {
namespace {

using Text = QVCore::Text;

// Distribution builds have no LogListener.
const StartupTask attach(StartupTask::ProgramStart, [] {
    if (Device::developmentBuild.IsOffered()) LogListener::Attach();
});

// The option --scene can show a scene or template that has no QVCore. Without one, its errors would not be logged.
const StartupTask makeCore(StartupTask::AfterFirstScene, [] {
    if (Device::developmentBuild.IsOffered() && QVCore::IsNull()) Object::Make("QVCore").Add<QVCore>();
});

bool IsLoggedAnyway() { return QVCore::NotNull() && QVCore::Instance()->IsReportingCaughtException(); }

void WriteError(Text message, int) {
    if (!IsLoggedAnyway()) Logger::Write(Severity::Error, std::string(message));
}

// Logs an exception that has already been reported to the QVCore. Uses Severity::Error: with Severity::Exception, the
// QVCore would try to report the exception a second time.
void WriteException(Text message, Text stack, int) {
    if (!IsLoggedAnyway())
        Logger::Write(Severity::Error, fmt::format("Reported exception: {}", message), std::string(stack));
}

void WriteBreadcrumb(Text message) { LogInfo("Breadcrumb: {}", message); }
template <class T> void WriteKey(Text key, T value) { LogInfo("Key {}: {}", key, value); }

void ListenTo(QVCore& core) {
    core.AddLogErrorHandler(&WriteError);
    core.AddLogExceptionHandler(&WriteException);
    core.AddBreadcrumbHandler(&WriteBreadcrumb);
    core.AddDevBreadcrumbHandler(&WriteBreadcrumb);
    core.AddCustomKeyStringHandler(&WriteKey<Text>);
    core.AddCustomKeyIntHandler(&WriteKey<int>);
    core.AddCustomKeyFloatHandler(&WriteKey<float>);
    core.AddCustomKeyBoolHandler(&WriteKey<bool>);
}

}

void LogListener::Attach() {
    SystemNotice<QVCore>& startup = SystemRef<QVCore>().OnSystemStartup();
    startup -= &ListenTo;
    startup += &ListenTo;
}

}
