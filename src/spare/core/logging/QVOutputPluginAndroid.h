#pragma once
#include "core/logging/QVOutputPlugin.h"

namespace Quovell {

// For Android. On other platforms there is no native class to call, so the calls are only recorded.
class QVOutputPluginAndroid final : public QVOutputPlugin {
public:
    void InternalSetDevelopmentBuild(bool development) override;
    void InternalTestNativeLogError() override;
};

}
