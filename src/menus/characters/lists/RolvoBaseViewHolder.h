#pragma once
#include "engine/ui/lists/ItemViewHolder.h"
#include "menus/characters/lists/RolvoModels.h"

// Shows one item of a card list. Each derived class is for one kind of item, such as a title or a row of cards.
class RolvoBaseViewHolder : public ItemViewHolder {
public:
    virtual RolvoBaseModel::Type ExpectedModelType() const = 0;
    bool CanPresentModelType(RolvoBaseModel::Type type) const { return type == ExpectedModelType(); }

    virtual void UpdateView(const RolvoBaseModel&) {} // an override must check the model's class
    virtual void UpdateSize() {}
    virtual void UnloadView() {} // view holders with cards must return the cards to their pool here

protected:
    template <class Model> const Model* TryCastModel(const RolvoBaseModel& model) const {
        return Accepts(model) ? static_cast<const Model*>(&model) : nullptr;
    }

private:
    bool Accepts(const RolvoBaseModel& model) const;
};
