#pragma once

namespace Quovell {

// Connects QVOutput to a platform's own log. QVOutput owns the plugin.
class QVOutputPlugin {
public:
    virtual ~QVOutputPlugin() = default;
    virtual void InternalSetDevelopmentBuild(bool development) = 0;
    virtual void InternalTestNativeLogError() = 0;
};

// For platforms that have no log of their own. Does nothing.
class QVOutputPluginEditor final : public QVOutputPlugin {
public:
    void InternalSetDevelopmentBuild(bool) override {}
    void InternalTestNativeLogError() override {}
};

// For platforms that are not supported. Each call logs an error.
class QVOutputPluginUnsupported final : public QVOutputPlugin {
public:
    void InternalSetDevelopmentBuild(bool) override { Refuse(); }
    void InternalTestNativeLogError() override { Refuse(); }

private:
    static void Refuse();
};

}
