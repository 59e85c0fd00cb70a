#pragma once
#include <memory>

namespace Quovell {

// Asks the player whether the game may track them, on platforms that want that.
class IQVTrackingAuthorisationNativeBridge {
public:
    virtual ~IQVTrackingAuthorisationNativeBridge() = default;

    virtual bool CanDeviceRequestTrackingAuthorisation() const = 0;
    // The answer arrives through QVCore::Native_TrackingAuthorisationStatus.
    virtual void RequestTrackingAuthorisation() = 0;
    // -1 none, 0 not determined, 1 restricted, 2 denied, 3 authorised.
    virtual int RequestTrackingAuthorisationStatus() const = 0;
};

namespace QVTrackingAuthorisationNativeBridge {

// This platform's bridge, for the QVCore to keep.
std::unique_ptr<IQVTrackingAuthorisationNativeBridge> Initialise();

}

}
