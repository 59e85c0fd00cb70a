#pragma once
#include "engine/ui/lists/ListView.h"
#include "menus/characters/lists/RolvoBaseViewHolder.h"

// Base of the card lists. Stores a model for each list item. The class of the model decides which view holder shows the
// item.
template <class Parameters, class Holder> class CardRolvo : public ListViewOf<Parameters, Holder> {
public:
    using Models = std::vector<std::unique_ptr<RolvoBaseModel>>;

    const RolvoBaseModel& ModelAt(int item) const { return *m_data.at(item); }

protected:
    void SetData(Models models) {
        // Keep the old models until their view holders have been unloaded.
        const Models before = std::exchange(m_data, std::move(models));
        this->ResetItems(int(m_data.size()));
    }
    void ClearData() {
        this->StopMovement();
        SetData({});
    }
    template <class Model> bool Is(int item) const { return ModelAt(item).CachedType() == Model::ModelType(); }

    template <class View, class... Settings>
    std::unique_ptr<View> Make(const Rectangle& source, const Settings&... settings) const {
        auto holder = std::make_unique<View>(settings...);
        holder->Init(source, *this->m_parameters.content);
        return holder;
    }

    void BindHolder(ItemViewHolder& holder) override { Of(holder).UpdateView(ModelAt(holder.ItemIndex())); }
    void BeforeRecycle(ItemViewHolder& holder) override { Of(holder).UnloadView(); }
    bool CanShow(const ItemViewHolder& holder, int item) const override {
        return static_cast<const Holder&>(holder).CanPresentModelType(ModelAt(item).CachedType());
    }

    static Holder& Of(ItemViewHolder& holder) { return static_cast<Holder&>(holder); }

private:
    Models m_data;
};
