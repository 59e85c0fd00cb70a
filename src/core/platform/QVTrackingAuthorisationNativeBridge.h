#pragma once
#include <memory>

namespace Quovell {

// Asks players whether the game may track them, on platforms that require this.
class IQVTrackingAuthorisationNativeBridge {
public:
    virtual ~IQVTrackingAuthorisationNativeBridge() = default;

    virtual bool CanDeviceRequestTrackingAuthorisation() const = 0;
    // The answer arrives through QVCore::Native_TrackingAuthorisationStatus.
    virtual void RequestTrackingAuthorisation() = 0;
    // Returns -1 if the platform doesn't require the player's permission, 0 for not determined, 1 for restricted, 2 for
    // denied, and 3 for authorised.
    virtual int RequestTrackingAuthorisationStatus() const = 0;
};

namespace QVTrackingAuthorisationNativeBridge {

// Creates the bridge for this platform. The QVCore owns it.
std::unique_ptr<IQVTrackingAuthorisationNativeBridge> Initialise();

}

}
