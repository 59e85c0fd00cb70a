/*
 * Times nested stretches of code with a shared stack of start times. End takes the latest start,
 * whatever the messages say, so scopes must be closed in reverse order.
 */
#include "spare/core/logging/QVProfile.h"
#include "core/logging/QVOutput.h"

namespace Quovell {
namespace {

struct Scopes {
    std::vector<double> m_profileTimeStack;
};

}

void QVProfile::Begin(std::string_view) {
    if (QVDebug::IsDevelopmentBuild()) Shared<Scopes>().m_profileTimeStack.push_back(Clock::RealTime());
}

void QVProfile::End(std::string_view message) {
    std::vector<double>& starts = Shared<Scopes>().m_profileTimeStack;
    // Outside development builds Begin pushes nothing, so End stops here.
    if (starts.empty()) return;
    QVOutput::LogFormat("{}: {:.2f} ms", message, (Clock::RealTime() - starts.back()) * 1000);
    starts.pop_back();
}

}
