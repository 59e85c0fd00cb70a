/*
 * Swaps in a log sink that sorts lines by severity; nested objects must end in reverse order.
 */
#include "support/ExpectedErrors.h"

ExpectedErrors::ExpectedErrors()
    : m_former(engine::Logger::SetSink(
          [this](const engine::LogLine& line) { (line.IsError() ? m_errors : m_others).push_back(line.text); })) {}

ExpectedErrors::~ExpectedErrors() { engine::Logger::SetSink(m_former); }
