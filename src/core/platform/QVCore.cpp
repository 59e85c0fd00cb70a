/*
 * Routes errors, exceptions, breadcrumbs and custom keys to registered handlers, and answers
 * questions about the device through bridges. Exceptions come from the logger's exception event,
 * from log lines and from the terminate handler, and all of them end in LogException. Errors and
 * exceptions pass a guard against nested reports, while breadcrumbs and keys go straight to their
 * handlers if these are switched on. OnCreate connects the sources for the singleton instance
 * only.
 */
#include "core/platform/QVCore.h"
#include "core/config/SystemConfiguration.h"
#include "core/logging/QVOutput.h"
#include "core/platform/QVCoreConfigurationAsset.h"
#include "core/platform/QVCoreNativeBridge.h"
#include "core/platform/QVTrackingAuthorisationNativeBridge.h"
#include "engine/assets/SceneLoading.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/text/Numbers.h"
#include <thread>

namespace Quovell {

REGISTER_TYPE(QVCore);

namespace {

// Set during static initialisation, so it holds the id of the thread that runs this.
// OnUnhandledException compares the failing thread with it.
const std::thread::id mainThread = std::this_thread::get_id();

// Kept outside the QVCore object so that the static device functions need no instance.
struct Bridges {
    std::unique_ptr<IQVCoreNativeBridge> device = std::make_unique<QVCoreNativeBridge>();
    std::unique_ptr<IQVTrackingAuthorisationNativeBridge> tracking = QVTrackingAuthorisationNativeBridge::Initialise();
};
const IQVCoreNativeBridge& DeviceBridge() { return *Shared<Bridges>().device; }
IQVTrackingAuthorisationNativeBridge& TrackingBridge() { return *Shared<Bridges>().tracking; }

}

void QVCore::OnCreate() {
    MonoSingleton::OnCreate();
    // A second QVCore must stop here, or it would listen to the logger as well and replace the
    // terminate handler again.
    if (!IsInstance()) return;

    Logger::OnLine().Add(Bind<&QVCore::OnHandleLog>(this));
    Logger::OnException().Add(Bind<&QVCore::OnException>(this));
    m_formerTerminateHandler = std::set_terminate(&OnUnhandledException);

    m_vessaCoreConfigurationAsset = SystemConfiguration::GetConfig<QVCoreConfigurationAsset>();
    // The setting is read only here, so enabling it later does not add the listener.
    if (m_vessaCoreConfigurationAsset->LowMemoryConfig().enabled)
        Device::OnLowMemory().Add(Bind<&QVCore::OnLowMemory>(this));
}

// The listeners that OnCreate added need not be removed here. They are removed automatically with this object.
void QVCore::OnDestroy() {
    // Only the instance has stored a former handler. In another object the field is still null and
    // must not be installed.
    if (IsInstance()) std::set_terminate(m_formerTerminateHandler);
    MonoSingleton::OnDestroy();
}

// If a handler logs an error, the call comes back here while the flag is set and returns at once,
// which prevents endless recursion. Errors and exceptions share the flag, so neither can start the
// other. It is a plain bool without a lock.
template <class... Arguments> void QVCore::Report(FastAction<Arguments...>& handlers, Arguments... arguments) {
    if (m_reporting) return;
    m_reporting = true;
    try {
        handlers.Invoke(arguments...);
    } catch (...) {
        // The flag is still set here, so a report caused by this call is dropped. Catching also
        // makes sure that the flag is cleared below; otherwise one failing handler would silence
        // all later reports.
        LogCaught("a handler of QVCore");
    }
    m_reporting = false;
}

void QVCore::LogError(Text errorMessage, int errorCode) { Report(m_logErrorHandler, errorMessage, errorCode); }

void QVCore::LogException(Text errorMessage, Text stackTrace, int errorCode) {
    Report(m_logExceptionHandler, errorMessage, stackTrace, errorCode);
}

void QVCore::Breadcrumb(Text message) {
    // There is no guard as in Report, so a breadcrumb handler must not leave breadcrumbs itself.
    if (m_breadcrumbHandlersEnabled) m_breadcrumbHandler.Invoke(message);
}

void QVCore::DevBreadcrumb(Text message) {
    if (m_breadcrumbHandlersEnabled) m_devBreadcrumbHandler.Invoke(message);
}

void QVCore::CustomKeyString(Text key, Text value) {
    if (m_customKeyHandlersEnabled) m_customKeyStringHandler.Invoke(key, value);
}

void QVCore::CustomKeyInt(Text key, int value) {
    if (m_customKeyHandlersEnabled) m_customKeyIntHandler.Invoke(key, value);
}

void QVCore::CustomKeyFloat(Text key, float value) {
    if (m_customKeyHandlersEnabled) m_customKeyFloatHandler.Invoke(key, value);
}

void QVCore::CustomKeyBool(Text key, bool value) {
    if (m_customKeyHandlersEnabled) m_customKeyBoolHandler.Invoke(key, value);
}

void QVCore::Native_TrackingAuthorisationStatus(const std::string& response) {
    // The status arrives as text: "3" is passed on as 3, and text that is not a number as 0, which
    // handlers cannot tell from a real 0.
    m_trackingAuthorisationHandler.Invoke(ParseNumber<int>(response).value_or(0));
}

void QVCore::ToggleBreadcrumbHandlers(std::optional<bool> enabled) {
    // The same switch also controls the dev breadcrumbs.
    m_breadcrumbHandlersEnabled = enabled.value_or(!m_breadcrumbHandlersEnabled);
}

void QVCore::ToggleCustomKeyHandler(std::optional<bool> enabled) {
    m_customKeyHandlersEnabled = enabled.value_or(!m_customKeyHandlersEnabled);
}

void QVCore::OnException(const LogLine& exception, int code) {
    m_isReportingCaught = true;
    LogException(exception.text, exception.stack, code);
    QVOutput::LogError("First Chance Exception {}\n{}", exception.text, exception.stack);
    m_isReportingCaught = false;
    // Stored for the log line of the same exception that follows, which OnHandleLog then skips.
    m_reportedException = exception.text;
}

// Called just before an uncaught exception ends the program. Reports the exception only on the main thread, because
// other threads must not use the QVCore.
void QVCore::OnUnhandledException() {
    // The program can also be terminated without an exception, for example when a joinable
    // std::thread is destroyed. There is then nothing to rethrow, and a bare throw would call
    // terminate again.
    if (std::this_thread::get_id() == mainThread && std::current_exception()) {
        try {
            throw;
        } catch (const std::exception& exception) {
            Instance()->LogException(exception.what(), {}, 0);
            QVOutput::LogError("Unhandled Exception {}", exception.what());
        } catch (...) { // not a std::exception, so there is no text to report
        }
    }
    // Runs for every thread, reported or not, because a terminate handler must not return. The
    // former handler is relied on to end the program.
    Instance()->m_formerTerminateHandler();
}

void QVCore::OnHandleLog(const LogLine& line) {
    if (line.severity != Severity::Exception) return;
    // The exchange clears the stored text whether it matches or not, so one report hides at most
    // one line. After OnException has reported "A", the next exception line "A" is skipped and
    // another "A" after it is reported.
    const bool isReported = std::exchange(m_reportedException, {}) == line.text;
    if (!isReported) LogException(line.text, line.stack, 0);
}

void QVCore::OnLowMemory() {
    const auto& settings = m_vessaCoreConfigurationAsset->LowMemoryConfig();
    // The last time starts at the lowest double, so the first warning is due at once. With an
    // interval of 60 and a last log at 100, the next one is due from 160 on.
    const bool isDue = Clock::UnscaledTime() - m_lastLogTime >= settings.minimumLogIntervalSeconds;
    if (isDue && !settings.breadcrumbMessage.empty()) {
        m_lastLogTime = Clock::UnscaledTime();
        QVOutput::Breadcrumb(settings.breadcrumbMessage);
        QVOutput::LogWarning(settings.logBreadcrumbMessageAsWarning, settings.breadcrumbMessage);
    }
    // Not bound to the interval, so assets are released even when the message is held back.
    if (settings.triggerResourcesUnloadAssets) ReleaseUnusedAssets();
}

std::string QVCore::GetDeviceOS() { return DeviceBridge().GetDeviceOS(); }
std::string QVCore::GetDeviceID() { return DeviceBridge().GetDeviceID(); }
std::string QVCore::GetDeviceRawLocale() { return DeviceBridge().GetDeviceRawLocale(); }
std::string QVCore::GetDeviceLanguageCode() { return DeviceBridge().GetDeviceLanguageCode(); }
std::string QVCore::GetDeviceISO2CountryCode() { return DeviceBridge().GetDeviceISO2CountryCode(); }
std::string QVCore::GetDeviceLocale() { return GetDeviceLanguageCode() + "_" + GetDeviceISO2CountryCode(); }
int QVCore::GetScreenUnusableHeaderHeightInPixels() { return DeviceBridge().GetScreenUnusableHeaderHeightInPixels(); }
int QVCore::GetScreenUnusableFooterHeightInPixels() { return DeviceBridge().GetScreenUnusableFooterHeightInPixels(); }
void QVCore::LogToDeviceConsole(Text message) { DeviceBridge().LogToDeviceConsole(message); }

int QVCore::GetPixelsFromNativeUnitDistance(float distance) {
    return DeviceBridge().GetPixelsFromNativeUnitDistance(distance);
}

bool QVCore::DoesThisDeviceHaveANotch() { return DeviceBridge().DoesThisDeviceHaveANotch(); }
// The safe area is measured from the bottom left corner. On a screen 2400 pixels high, an area
// that ends at 2300 leaves 100 pixels at the top, which counts as a notch.
bool QVCore::DoesThisDeviceHaveATopNotch() { return Screen::SafeArea().YMax() < float(Screen::Height()); }
bool QVCore::DoesThisDeviceHaveABottomNotch() { return Screen::SafeArea().y > 0; }
bool QVCore::DoesThisDeviceHaveALeftNotch() { return Screen::SafeArea().x > 0; }
bool QVCore::DoesThisDeviceHaveARightNotch() { return Screen::SafeArea().XMax() < float(Screen::Width()); }

// True if at least one edge of the screen lies outside the safe area, and false if the area
// reaches all four edges.
bool QVCore::DoesThisDeviceHaveASafeArea() {
    return DoesThisDeviceHaveATopNotch() || DoesThisDeviceHaveABottomNotch() || DoesThisDeviceHaveALeftNotch() ||
           DoesThisDeviceHaveARightNotch();
}

bool QVCore::CanDeviceRequestTrackingAuthorisation() {
    return TrackingBridge().CanDeviceRequestTrackingAuthorisation();
}
void QVCore::RequestTrackingAuthorisation() { TrackingBridge().RequestTrackingAuthorisation(); }
int QVCore::RequestTrackingAuthorisationStatus() { return TrackingBridge().RequestTrackingAuthorisationStatus(); }

void QVCore::SetTrackingAuthorisationBridge(std::unique_ptr<IQVTrackingAuthorisationNativeBridge> bridge) {
    // Destroys the former bridge, so no reference to it may still be in use. The new one must not
    // be null, because TrackingBridge dereferences it without a check.
    Shared<Bridges>().tracking = std::move(bridge);
}

}
