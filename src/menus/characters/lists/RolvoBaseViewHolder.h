#pragma once
#include "engine/ui/lists/ItemViewHolder.h"
#include "menus/characters/lists/RolvoModels.h"

// A view of a card list, for models of exactly one class.
class RolvoBaseViewHolder : public ItemViewHolder {
public:
    virtual RolvoBaseModel::Type ExpectedModelType() const = 0;
    bool CanPresentModelType(RolvoBaseModel::Type type) const { return type == ExpectedModelType(); }

    virtual void UpdateView(const RolvoBaseModel&) {} // a model of another class is logged and ignored
    virtual void UpdateSize() {}
    virtual void UnloadView() {} // gives its cards back

protected:
    template <class Model> const Model* TryCastModel(const RolvoBaseModel& model) const {
        return Accepts(model) ? static_cast<const Model*>(&model) : nullptr;
    }

private:
    bool Accepts(const RolvoBaseModel& model) const;
};
