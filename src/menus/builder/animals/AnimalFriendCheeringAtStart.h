#pragma once
#include "progress/animals/AnimalFriendGizmo.h"

class AnimalFriend;

// A place in the crowd that sees the runner off. The happier the zone, the more of these places are taken.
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

    int m_showingOrder = 1;                              // from 1, in the order in which the crowd grows
    std::vector<AnimalFriendType> m_animalFriendsChosen; // one of them comes

    Ref<AnimalFriend> m_animalFriend;

    DESCRIBE(AnimalFriendCheeringAtStart, AnimalFriendGizmo, m_showingOrder, m_animalFriendsChosen)
};
