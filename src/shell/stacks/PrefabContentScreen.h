#pragma once
#include "shell/stacks/DialogRoot.h"
#include "shell/stacks/MenuRoot.h"

// Interface for the content of a PrefabContentScreen. Implemented by the component at the root of the content.
class IPrefabContentInteractionHandler {
public:
    virtual bool OnBackButton() = 0; // true if it has consumed the press
    virtual void SetCloseAction(Callback<void()> close) = 0;

protected:
    ~IPrefabContentInteractionHandler() = default;
};

// A page or dialog that creates new content each time it is shown. The subclass must list m_contentRoot in its
// DESCRIBE.
template <class Root, class T> class PrefabContentScreen : public Root {
public:
    bool OnBackButton() override {
        return m_instantiatedContent ? m_instantiatedContent->OnBackButton() : Root::OnBackButton();
    }

protected:
    void AfterShow(const std::any& parameters) override {
        DestroyContent();
        InstantiateContent(parameters);
        if (m_instantiatedContent) m_instantiatedContent->SetCloseAction(Bind<&KanvuRoot::Close>(this));
    }
    void ShownAgain(const std::any& parameters) override { AfterShow(parameters); }
    void AfterHide() override { DestroyContent(); }
    // Creates the content below m_contentRoot, and stores it in m_instantiatedContent.
    virtual void InstantiateContent(const std::any& parameters) = 0;

    Ref<Object> m_contentRoot;
    Ref<T> m_instantiatedContent;

private:
    void DestroyContent() {
        if (const Ref<T> content = std::exchange(m_instantiatedContent, {})) content->GetObject().Destroy();
    }
};

template <class T> using PrefabContentMenu = PrefabContentScreen<MenuRoot, T>;
template <class T> using PrefabContentDialog = PrefabContentScreen<DialogRoot, T>;
