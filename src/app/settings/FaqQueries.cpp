// The questions of the help screens.
#include <map>

#include "data_model/catalogue/Faq.h"
#include "local_db/LocalData.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/models/settings/Faq.h"

namespace {

void AddQuestion(ScreenModel::FaqCategory& category, std::string question, const Model::Faq& record) {
    auto& item = category.AddItem<ScreenModel::FaqItem>();
    item.question = std::move(question);
    item.answer = record.answer.value_or("");
}

}  // namespace

namespace Query {

// Groups the questions by category. Categories keep the order in which they first turn up in the
// table, since the map serves only for lookup: records of B, A, B give B with two questions, then
// A with one.
std::shared_ptr<ScreenModel::Faq> Faq() {
    auto model = std::make_shared<ScreenModel::Faq>();
    // Points into the model, so it relies on AddItem leaving earlier items where they are.
    std::map<std::string, ScreenModel::FaqCategory*> categories;
    for (const auto& record : LocalData::faqTable().GetAll()) {
        if (!record) continue;
        const std::string title = record->category.value_or("");
        // A reference to the map's slot, which is null for a new title. Assigning to it below also
        // fills the map.
        auto*& category = categories[title];
        if (!category) {
            category = &model->AddItem<ScreenModel::FaqCategory>();
            category->title = title;
        }
        AddQuestion(*category, record->question.value_or(""), *record);
    }
    return model;
}
REGISTER_QUERY(Faq, ScreenModel::FaqCategory, ScreenModel::FaqItem);

std::shared_ptr<ScreenModel::FaqCategory> FaqCategory(const QueryParams& params) {
    auto model = std::make_shared<ScreenModel::FaqCategory>();
    model->title = params.GetText("categoryId");
    // Records without a category count as having an empty title, so without this return they would
    // all match.
    if (model->title.empty()) return model;
    for (const auto& record : LocalData::faqTable().GetAll()) {
        if (record && record->category.value_or("") == model->title)
            AddQuestion(*model, "<b>" + record->question.value_or("") + "</b>", *record);
    }
    return model;
}
REGISTER_QUERY(FaqCategory, ScreenModel::FaqItem);

}  // namespace Query
