#include "engine/device/Signals.h"
#include "engine/base/Log.h"
#include <atomic>
#include <csignal>
#include <cstdlib>
#include <exception>

namespace engine {
namespace {

std::atomic<bool> s_quitAsked = false; // static, because signal handlers can only use static variables

constexpr int quitSignals[] = {SIGINT, SIGTERM, SIGHUP};

[[noreturn]] void ReportAndAbort() {
    try {
        if (const std::exception_ptr exception = std::current_exception()) std::rethrow_exception(exception);
        LogError("The program was ended by its runtime");
    } catch (...) {
        LogCaught("the program, which ends here");
    }
    std::abort();
}

}

void Signals::Install() {
    struct sigaction action{};
    action.sa_handler = [](int) { s_quitAsked = true; };
    action.sa_flags = SA_RESETHAND | SA_RESTART;
    for (const int signal : quitSignals) sigaction(signal, &action, nullptr);
    // A file that grows too large, or output that nobody reads any more, must cause a write error, and not end the
    // program. Don't use SIG_IGN, because programs that the game starts would inherit it.
    for (const int signal : {SIGXFSZ, SIGPIPE}) std::signal(signal, [](int) {});
    std::set_terminate(&ReportAndAbort);
}

void Signals::EndAtOnce() {
    for (const int signal : quitSignals) std::signal(signal, SIG_DFL);
}

bool Signals::QuitAsked() { return s_quitAsked; }

}
