#pragma once
#include "core/events/FastAction.h"
#include "core/systems/MonoSingleton.h"

namespace Quovell {

class IQVTrackingAuthorisationNativeBridge;
class QVCoreConfigurationAsset;

// The core of the application, in the first scene. Passes errors, exceptions, breadcrumbs and custom keys to the
// handlers that report them, and provides information about the device.
class QVCore : public MonoSingleton<QVCore> {
public:
    using Text = std::string_view;
    template <class... Arguments> using Handler = Callback<void(Arguments...)>;

    // Passes an error to the handlers. Errors and exceptions that occur in a handler are not passed on.
    void LogError(Text errorMessage, int errorCode);
    void LogException(Text errorMessage, Text stackTrace, int errorCode);
    // True while the QVCore passes a caught exception to its error and exception handlers. The engine writes this
    // exception to the log, so the handlers need not do so.
    bool IsReportingCaughtException() const { return m_isReportingCaught; }
    void Breadcrumb(Text message);
    void DevBreadcrumb(Text message);
    void CustomKeyString(Text key, Text value);
    void CustomKeyInt(Text key, int value);
    void CustomKeyFloat(Text key, float value);
    void CustomKeyBool(Text key, bool value);
    void Native_TrackingAuthorisationStatus(const std::string& response);

    // Without an argument, turns the handlers off if they are on, and the other way round.
    void ToggleBreadcrumbHandlers(std::optional<bool> enabled = {});
    void ToggleCustomKeyHandler(std::optional<bool> enabled = {});

    void AddLogErrorHandler(Handler<Text, int> handler) { m_logErrorHandler += handler; }
    void AddLogExceptionHandler(Handler<Text, Text, int> handler) { m_logExceptionHandler += handler; }
    void AddBreadcrumbHandler(Handler<Text> handler) { m_breadcrumbHandler += handler; }
    void AddDevBreadcrumbHandler(Handler<Text> handler) { m_devBreadcrumbHandler += handler; }
    void AddCustomKeyStringHandler(Handler<Text, Text> handler) { m_customKeyStringHandler += handler; }
    void AddCustomKeyIntHandler(Handler<Text, int> handler) { m_customKeyIntHandler += handler; }
    void AddCustomKeyFloatHandler(Handler<Text, float> handler) { m_customKeyFloatHandler += handler; }
    void AddCustomKeyBoolHandler(Handler<Text, bool> handler) { m_customKeyBoolHandler += handler; }
    void AddTrackingAuthorisationHandler(Handler<int> handler) { m_trackingAuthorisationHandler += handler; }

    void RemoveLogErrorHandler(Handler<Text, int> handler) { m_logErrorHandler -= handler; }
    void RemoveLogExceptionHandler(Handler<Text, Text, int> handler) { m_logExceptionHandler -= handler; }
    void RemoveBreadcrumbHandler(Handler<Text> handler) { m_breadcrumbHandler -= handler; }
    void RemoveDevBreadcrumbHandler(Handler<Text> handler) { m_devBreadcrumbHandler -= handler; }
    void RemoveCustomKeyStringHandler(Handler<Text, Text> handler) { m_customKeyStringHandler -= handler; }
    void RemoveCustomKeyIntHandler(Handler<Text, int> handler) { m_customKeyIntHandler -= handler; }
    void RemoveCustomKeyFloatHandler(Handler<Text, float> handler) { m_customKeyFloatHandler -= handler; }
    void RemoveCustomKeyBoolHandler(Handler<Text, bool> handler) { m_customKeyBoolHandler -= handler; }
    void RemoveTrackingAuthorisationHandler(Handler<int> handler) { m_trackingAuthorisationHandler -= handler; }

    // Information about the device. These functions work even before there is a QVCore.
    static std::string GetDeviceOS();
    static std::string GetDeviceID();
    static std::string GetDeviceRawLocale();
    static std::string GetDeviceLanguageCode();
    static std::string GetDeviceISO2CountryCode();
    static std::string GetDeviceLocale(); // "en_gb"
    static int GetScreenUnusableHeaderHeightInPixels();
    static int GetScreenUnusableFooterHeightInPixels();
    static int GetPixelsFromNativeUnitDistance(float distance);
    static void LogToDeviceConsole(Text message);

    // Returns what the IQVCoreNativeBridge reports. The next functions check the safe area of the screen instead, so
    // their results may differ.
    static bool DoesThisDeviceHaveANotch();
    static bool DoesThisDeviceHaveATopNotch();
    static bool DoesThisDeviceHaveABottomNotch();
    static bool DoesThisDeviceHaveALeftNotch();
    static bool DoesThisDeviceHaveARightNotch();
    static bool DoesThisDeviceHaveASafeArea();

    static bool CanDeviceRequestTrackingAuthorisation();
    static void RequestTrackingAuthorisation();
    static int RequestTrackingAuthorisationStatus();
    // Replaces the object that asks players whether the game may track them. The default one never asks.
    static void SetTrackingAuthorisationBridge(std::unique_ptr<IQVTrackingAuthorisationNativeBridge> bridge);

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    template <class... Arguments> void Report(FastAction<Arguments...>& handlers, Arguments... arguments);
    void OnException(const LogLine& exception, int code);
    static void OnUnhandledException();
    void OnHandleLog(const LogLine& line);
    void OnLowMemory();

    FastAction<Text, int> m_logErrorHandler;
    FastAction<Text, Text, int> m_logExceptionHandler;
    FastAction<Text> m_devBreadcrumbHandler, m_breadcrumbHandler;
    FastAction<Text, Text> m_customKeyStringHandler;
    FastAction<Text, int> m_customKeyIntHandler;
    FastAction<Text, float> m_customKeyFloatHandler;
    FastAction<Text, bool> m_customKeyBoolHandler;
    FastAction<int> m_trackingAuthorisationHandler;
    bool m_breadcrumbHandlersEnabled = true, m_customKeyHandlersEnabled = true;
    bool m_reporting = false;
    bool m_isReportingCaught = false;
    // Text of the exception that OnException has just reported, so that OnHandleLog does not report it again.
    std::optional<std::string> m_reportedException;
    std::terminate_handler m_formerTerminateHandler = nullptr;

    Ref<QVCoreConfigurationAsset> m_vessaCoreConfigurationAsset;
    double m_lastLogTime = std::numeric_limits<double>::lowest(); // when low memory was last logged

    DESCRIBE(QVCore, MonoSingleton<QVCore>, Native_TrackingAuthorisationStatus)
};

}

using Quovell::QVCore;
