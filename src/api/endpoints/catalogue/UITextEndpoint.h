/*
 * Fetches the interface texts as a plain catalogue list, but with a time of change for each
 * language.
 */
#pragma once

#include "api/endpoints/catalogue/CatalogueEndpoint.h"
#include "data_model/catalogue/UIText.h"

class UITextEndpoint : public CatalogueEndpoint<Model::UIText> {
public:
    UITextEndpoint() : CatalogueEndpoint("uiTexts") {}

    void GetLatestUpdate(LatestUpdateCallback callback, ErrorMessage errorCallback,
                         Translations::Lang language) override;
};
