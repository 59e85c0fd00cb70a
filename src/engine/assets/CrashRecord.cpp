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

std::string LineFor(std::string_view digest, int strikes, bool inUse) {
    return fmt::format("{} {}{}\n", digest, strikes, inUse ? inUseMark : "");
}

void Check(const Result<>& saved) {
    if (!saved) LogWarning("The bundles in use could not be noted: {}", saved.error());
}

}

// Reads the file of the previous run. Bundles that were in use when the game crashed or was killed get penalty points
// ("strikes").
CrashRecord::CrashRecord() {
    World::OnPause().Add(Bind<&CrashRecord::OnPause>(this));
    const std::vector<std::string> lines = Files::ReadLines(File()).value_or(std::vector<std::string>());
    const bool crashed = std::ranges::count(lines, Signals::crashLine) > 0;
    // Each line has a bundle's hash and its penalty points ("strikes"). The word "now" at the end means that the bundle
    // was in use when the game ended. A later line for the same bundle replaces the earlier line.
    for (const std::string& line : lines) {
        const std::vector<std::string> words = Split(line, ' ');
        if (words.size() < 2) continue;
        int& strikes = m_strikes[words[0]] = Clamp(ParseNumber<int>(words[1]).value_or(0), 0, mostStrikes);
        if (line.ends_with(inUseMark)) strikes += crashed ? strikesOfACrash : strikesOfAKill;
    }
    Check(Files::Write(File(), Text(/*inUse=*/false)));
    Signals::NoteCrashIn(File());
}

// Records that the bundle is in use. Uses Files::Append, because Files::Write would wait for the disk.
bool CrashRecord::BeginUse(const std::string& digest) {
    const int strikes = m_strikes[digest];
    if (strikes >= mostStrikes) return false;
    if (m_inUse.insert(digest).second) Check(Files::Append(File(), LineFor(digest, strikes, /*inUse=*/true)));
    return true;
}

void CrashRecord::OnPause(bool paused) {
    for (const std::string& digest : m_inUse) m_strikes[digest] = 0;
    const std::string text = Text(/*inUse=*/!paused);
    Check(text.empty() ? Files::Delete(File()) : Files::Write(File(), text));
}

std::string CrashRecord::Text(bool inUse) const {
    std::string text;
    for (const auto& [digest, strikes] : m_strikes) {
        const bool isNow = inUse && m_inUse.contains(digest);
        if (isNow || strikes > 0) text += LineFor(digest, strikes, isNow);
    }
    return text;
}

}
