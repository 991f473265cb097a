/*
 * Counts the children known to the user provider and writes the number with a translated noun.
 */
#include "ui_kit/widgets/TextChildCount.h"

#include "base/Logging.h"
#include "data_model/providers/IUserProvider.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/translation/TranslationManager.h"
#include "text/Text.h"

REGISTER_COMPONENT(TextChildCount);

void TextChildCount::OnEnable() {
    auto* text = GetObject().Get<Text>();
    if (!text) return;
    // If the provider or the translation throws, SetText is not reached and the old text stays.
    try {
        const auto count = LocalData::userProvider().GetMyChildren().size();
        // 0 and 1 take "child", 2 and more "children".
        text->SetText(std::to_string(count) + " " +
                      TranslationManager::GetTranslation(count < 2 ? "child" : "children"));
    } catch (const std::exception&) {
        LogInfo("Can't set child count!");
    }
}
