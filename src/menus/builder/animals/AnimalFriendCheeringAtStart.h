#pragma once
#include "progress/animals/AnimalFriendGizmo.h"

class AnimalFriend;

// A place for an animal in the crowd that cheers the runner at the start of a run. The happier the zone, the more of
// these places are filled.
class AnimalFriendCheeringAtStart : public AnimalFriendGizmo {
public:
    AnimalFriendType GizmoDrawMeshAnimalFriendType() const override {
        return m_animalFriendsChosen.empty() ? AnimalFriendType::Invalid : m_animalFriendsChosen.front();
    }

protected:
    void OnCreate() override;
    void OnDestroy() override { --Shared<Crowd>().places; }

private:
    struct Crowd {
        int places = 0;
    };

    void Event_OnNewGameAboutToStart();
    void SendHome();

    int m_showingOrder = 1; // the places are filled in the order of this number, starting with 1
    std::vector<AnimalFriendType> m_animalFriendsChosen; // for each run, one of these types is picked at random

    Ref<AnimalFriend> m_animalFriend;

    DESCRIBE(AnimalFriendCheeringAtStart, AnimalFriendGizmo, m_showingOrder, m_animalFriendsChosen)
};
