#include "engine/assets/CrashRecord.h"
#include "engine/base/Log.h"
#include "engine/device/Signals.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "engine/maths/Scalar.h"
#include "engine/scene/World.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include <algorithm>

namespace engine {
namespace {

constexpr int strikesOfACrash = 2, strikesOfAKill = 1, mostStrikes = 3;
constexpr std::string_view inUseMark = " now";

std::string File() { return Paths::Join(Folders::Data(), "BundlesInUse.txt"); }

}

// A line has a digest, its strikes, and the mark if the bundle was in use when the line was written. The last line may
// tell of a crash.
CrashRecord::CrashRecord() {
    World::OnPause().Add(Bind<&CrashRecord::OnPause>(this));
    const std::vector<std::string> lines = Files::ReadLines(File()).value_or(std::vector<std::string>());
    const bool crashed = std::ranges::count(lines, Signals::crashLine) > 0;
    for (const std::string& line : lines) {
        const std::vector<std::string> words = Split(line, ' ');
        if (words.size() < 2) continue;
        int& strikes = m_strikes[words[0]] = Clamp(ParseNumber<int>(words[1]).value_or(0), 0, mostStrikes);
        if (line.ends_with(inUseMark)) strikes += crashed ? strikesOfACrash : strikesOfAKill;
    }
    if (!lines.empty()) Save(/*inUse=*/false);
    Signals::NoteCrashIn(File());
}

bool CrashRecord::BeginUse(const std::string& digest) {
    if (m_strikes[digest] >= mostStrikes) return false;
    m_inUse.insert(digest);
    Save(/*inUse=*/true);
    return true;
}

void CrashRecord::OnPause(bool paused) {
    if (m_inUse.empty()) return;
    for (const std::string& digest : m_inUse) m_strikes[digest] = 0;
    Save(/*inUse=*/!paused);
}

void CrashRecord::Save(bool inUse) const {
    std::string text;
    for (const auto& [digest, strikes] : m_strikes) {
        const bool isNow = inUse && m_inUse.contains(digest);
        if (isNow || strikes > 0) text += fmt::format("{} {}{}\n", digest, strikes, isNow ? inUseMark : "");
    }
    const Result<> saved = text.empty() ? Files::Delete(File()) : Files::Write(File(), text);
    if (!saved) LogWarning("The bundles in use could not be noted: {}", saved.error());
}

}
