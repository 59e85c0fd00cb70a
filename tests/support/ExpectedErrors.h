#pragma once
#include "engine/base/Log.h"
#include <string>
#include <vector>

// Collects log lines while it exists. Any error that is logged at another time fails the test.
class ExpectedErrors {
public:
    ExpectedErrors();
    ~ExpectedErrors();

    const std::vector<std::string>& Texts() const { return m_errors; }
    const std::vector<std::string>& OtherLines() const { return m_others; } // warnings and plain lines

private:
    engine::Logger::Sink m_former;
    std::vector<std::string> m_errors, m_others;
};
