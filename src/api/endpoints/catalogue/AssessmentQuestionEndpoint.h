#pragma once

#include "api/endpoints/Endpoint.h"
#include "data_model/catalogue/AssessmentQuestion.h"

// The questions of the placement test, which are the same in every language.
class AssessmentQuestionEndpoint : public Endpoint<Model::AssessmentQuestion> {
public:
    void GetItems(Callback callback, ErrorMessage errorCallback, Translations::Lang language) override;
    void GetLatestUpdate(LatestUpdateCallback callback, ErrorMessage errorCallback,
                         Translations::Lang language) override;
};
