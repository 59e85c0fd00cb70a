#include "app/loading/HintList.h"
#include "core/logging/QVOutput.h"
#include "engine/maths/CosmeticChance.h"

REGISTER_TYPE(HintList);

std::vector<HintList::HintData> HintList::GetPossibleHints() const {
    std::vector<HintData> possible;
    std::ranges::copy_if(m_hintList, std::back_inserter(possible), &HintData::IsAllowed);
    return possible;
}

std::optional<HintList::HintData> HintList::GetRandomHint() const {
    const std::vector<HintData> possible = GetPossibleHints();
    if (!possible.empty()) return possible[CosmeticChance().Next(int(possible.size()))];
    QVOutput::LogError("HintList::GetRandomHint() There are no possible hints to choose from.");
    return {};
}
