/*
 * Keeps one shared list of marked objects, beside those with the tag "Movable". Marking an object
 * requests a rescan, and both functions that return marked objects clear the request.
 */
#include "run/lanes/WorldCollector.h"

namespace WorldCollector {
namespace {

struct Marks {
    bool Has(const Object& object) const {
        return std::ranges::any_of(whitelist, [&](const Ref<Object>& marked) { return marked == object; });
    }

    PooledList<Ref<Object>> whitelist;
    bool flagForRescan = false;
};

}

void MarkAsMovable(Object& object) {
    Marks& marks = Shared<Marks>();
    std::erase_if(marks.whitelist, [](const Ref<Object>& marked) { return !marked; });
    if (!marks.Has(object)) marks.whitelist.push_back(object);
    marks.flagForRescan = true;
}

bool IsRescanRequired() { return Shared<Marks>().flagForRescan; }

std::vector<Ref<Object>> FindAllMovableObjects() {
    Marks& marks = Shared<Marks>();
    marks.flagForRescan = false;
    std::vector<Ref<Object>> found = Scene::FindAllByTag("Movable");
    // Objects with the tag were already found above, so adding them here would list them twice.
    for (const Ref<Object>& marked : marks.whitelist)
        if (marked && marked->Active() && marked->Tag() != "Movable") found.push_back(marked);
    return found;
}

PooledList<Ref<Object>> FindAllWhitelistedObjects() {
    Marks& marks = Shared<Marks>();
    marks.flagForRescan = false;
    // Can still contain null or inactive entries, which FindAllMovableObjects() skips when it
    // reads this list.
    return marks.whitelist;
}

std::vector<Ref<Object>> FindAllMovableOnlyInYObjects() { return Scene::FindAllByTag("MovableOnlyInY"); }

}
