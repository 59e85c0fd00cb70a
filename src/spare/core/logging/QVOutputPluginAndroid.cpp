/*
 * Turns each call into a ServiceCalls record that holds the full name of the method and its
 * arguments as text.
 */
#include "spare/core/logging/QVOutputPluginAndroid.h"
#include "services/platform/ServiceCalls.h"

namespace Quovell {

void QVOutputPluginAndroid::InternalSetDevelopmentBuild(bool development) {
    // The flag is passed as the text "true" or "false".
    ServiceCalls::Record("quovell.qvcore.QVOutput.SetDevelopmentBuild", {{"development", fmt::to_string(development)}});
}

void QVOutputPluginAndroid::InternalTestNativeLogError() {
    ServiceCalls::Record("quovell.qvcore.QVOutput.TestNativeLogError");
}

}
