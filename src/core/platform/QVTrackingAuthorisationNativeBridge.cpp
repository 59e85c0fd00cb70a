/*
 * Supplies a bridge with fixed answers: no request is possible, and the status is -1. Check
 * CanDeviceRequestTrackingAuthorisation before a request, because the request only logs an error
 * and no answer follows.
 */
#include "core/platform/QVTrackingAuthorisationNativeBridge.h"
#include "core/logging/QVOutput.h"

namespace Quovell {
namespace {

// For platforms where a game needn't ask players for permission to track them.
class QVTrackingAuthorisationNativeBridgeStub final : public IQVTrackingAuthorisationNativeBridge {
    // The overrides are private because callers reach them through the interface.
    bool CanDeviceRequestTrackingAuthorisation() const override { return false; }
    void RequestTrackingAuthorisation() override {
        QVOutput::LogError("This device does not support tracking authorisation requests");
    }
    int RequestTrackingAuthorisationStatus() const override { return -1; }
};

}

std::unique_ptr<IQVTrackingAuthorisationNativeBridge> QVTrackingAuthorisationNativeBridge::Initialise() {
    return std::make_unique<QVTrackingAuthorisationNativeBridgeStub>();
}

}
