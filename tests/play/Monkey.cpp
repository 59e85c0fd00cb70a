/*
 * Plays the menus at random, with a bias towards buttons it has touched least. Each call counts
 * down a rest by the frame time, and when that is over picks one input for the hands to carry out.
 * Targets are looked up in the scene anew for each choice, while the touch counts are kept by
 * object path.
 */
#include "play/Monkey.h"
#include "common/ui/buttons/QVButton.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/ui/pointers/Button.h"
#include "engine/ui/pointers/HitTest.h"
#include "engine/ui/pointers/InputField.h"
#include <ranges>

void Monkey::PlayOutsideRuns() {
    m_rest -= Clock::UnscaledFrameTime();
    if (m_rest > 0) return;
    // Usually touch again soon, but now and then wait for up to 8 seconds.
    m_rest = m_chance.NextFloat(0, m_chance.Next(25) ? 0.8f : 8);

    if (Input::Typing() && m_chance.Next(2)) return m_hand.Do(m_chance.Next(3) ? "type A7" : "key Return");
    const int choice = m_chance.Next(100);
    if (choice < 65) m_hand.Do("tap " + AnyButton());
    else if (choice < 75) TouchAnything();
    else if (choice < 80) m_hand.Do(fmt::format("drag {} {} 0.3", AnyButton(), AnyPlace()));
    else if (choice < 88) m_hand.Do("key Escape");
    else if (!m_otherHand.IsBusy()) {
        // The drag ends where it starts, so it holds one button while the first hand taps.
        m_otherHand.Do(fmt::format("drag {0} {0} 0.2", AnyButton()));
        m_hand.Do("tap " + AnyButton());
    }
}

std::vector<Monkey::Target> Monkey::Targets() {
    std::vector<Target> targets;
    const auto add = [&](const Object& object) {
        if (const auto point = TouchPointOf(object)) targets.push_back({object.Path(), *point / Screen::Size()});
    };
    for (const Ref<QVButton>& button : Scene::FindAll<QVButton>()) add(button->GetObject());
    for (const Ref<Button>& button : Scene::FindAll<Button>()) add(button->GetObject());
    for (const Ref<InputField>& field : Scene::FindAll<InputField>()) add(field->GetObject());
    return targets;
}

std::string Monkey::AnyButton() {
    std::vector<Target> targets = Targets();
    if (targets.empty()) return AnyPlace();
    const auto times = [this](const Target& target) -> int& { return m_touched[target.path]; };
    // Two times in three, only the least touched remain: counts of 0, 0 and 4 leave the first two.
    if (m_chance.Next(3)) {
        const int fewest = std::ranges::min(targets | std::views::transform(times));
        std::erase_if(targets, [&](const Target& target) { return times(target) > fewest; });
    }
    const Target& target = targets[m_chance.Next(int(targets.size()))];
    ++times(target);
    return fmt::format("{:.3f} {:.3f}", Clamp01(target.place.x), Clamp01(target.place.y));
}
