#pragma once

#include "scene/Component.h"

// Turns text ids into what people read. It stands before the canvas, so that every label finds it.
class TranslationManager : public Component {
public:
    static Ref<TranslationManager> Instance;

    Event<> EventLangChanged;

    void Describe(Fields& f) override;

    // The server's text, else the built-in one of the app's language or the default language, else the id.
    // Spaces around the id are kept around the text.
    static std::string GetTranslation(std::string_view id);
    // After the language has changed: every translated label follows.
    static void RefreshLang();

protected:
    void OnCreate() override;
    // In a run's first scene, the labels were created before the database had read the language.
    void OnStart() override { RaiseLangChanged(); }

private:
    void RaiseLangChanged() { EventLangChanged(); }
};
