#pragma once

namespace Quovell {

// The way to a platform's own log. QVOutput owns the one that is installed.
class QVOutputPlugin {
public:
    virtual ~QVOutputPlugin() = default;
    virtual void InternalSetDevelopmentBuild(bool development) = 0;
    virtual void InternalTestNativeLogError() = 0;
};

// For a platform whose log is the engine's, and so needs no telling.
class QVOutputPluginEditor final : public QVOutputPlugin {
public:
    void InternalSetDevelopmentBuild(bool) override {}
    void InternalTestNativeLogError() override {}
};

// Answers everything with an error.
class QVOutputPluginUnsupported final : public QVOutputPlugin {
public:
    void InternalSetDevelopmentBuild(bool) override { Refuse(); }
    void InternalTestNativeLogError() override { Refuse(); }

private:
    static void Refuse();
};

}
