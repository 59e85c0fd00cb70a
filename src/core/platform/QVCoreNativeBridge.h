/*
 * Puts queries about the device behind an interface, so that callers needn't know the
 * implementation. The implementation below answers with constants, except that the system and the
 * conversion to pixels depend on the engine.
 */
#pragma once
#include <string>
#include <string_view>

namespace Quovell {

// Provides information about the device.
class IQVCoreNativeBridge {
public:
    // Virtual, so that an implementation can be destroyed through a pointer to the interface.
    virtual ~IQVCoreNativeBridge() = default;

    virtual std::string GetDeviceOS() const = 0;
    virtual std::string GetDeviceID() const = 0;
    virtual std::string GetDeviceRawLocale() const = 0;
    virtual std::string GetDeviceLanguageCode() const = 0;
    virtual std::string GetDeviceISO2CountryCode() const = 0;
    virtual int GetScreenUnusableHeaderHeightInPixels() const = 0;
    virtual int GetScreenUnusableFooterHeightInPixels() const = 0;
    virtual bool DoesThisDeviceHaveANotch() const = 0;
    virtual void LogToDeviceConsole(std::string_view message) const = 0;
    virtual int GetPixelsFromNativeUnitDistance(float distance) const = 0;
};

// The implementation for all platforms. Always reports English as the language of the device, and the whole screen as
// usable.
class QVCoreNativeBridge final : public IQVCoreNativeBridge {
public:
    // Together these say that 50 native units cover 5% of a screen 1920 pixels high, which is 96
    // pixels.
    static constexpr float EditorReferenceResolutionHeight = 1920, EditorScreenSizeRatio = 0.05f,
                           EditorNativeUnitDistance = 50;
    // 1920 * 0.05 / 50 = 1.92 reference pixels for each unit. On a screen 1080 pixels high, 50
    // units give 50 * 1.92 * 1080 / 1920 = 54 pixels, again 5%.
    static constexpr float EditorScreenPixelsConversionRatio =
        EditorReferenceResolutionHeight * EditorScreenSizeRatio / EditorNativeUnitDistance;

    std::string GetDeviceOS() const override;
    // The empty text is the same on each device, so it can't tell devices apart.
    std::string GetDeviceID() const override { return {}; }
    std::string GetDeviceRawLocale() const override { return "en_US"; }
    std::string GetDeviceLanguageCode() const override { return "en"; }
    std::string GetDeviceISO2CountryCode() const override { return "gb"; }
    int GetScreenUnusableHeaderHeightInPixels() const override { return 0; }
    int GetScreenUnusableFooterHeightInPixels() const override { return 0; }
    bool DoesThisDeviceHaveANotch() const override { return false; }
    void LogToDeviceConsole(std::string_view) const override {}
    // A native unit is 0.1% of the screen's height.
    int GetPixelsFromNativeUnitDistance(float distance) const override;
};

}
