/*
 * Whenever it is enabled, writes a translated header with the name of the last child in the user
 * provider's list.
 */
#include "base/Replace.h"
#include "data_model/providers/IUserProvider.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "screens/framework/translation/TranslationManager.h"
#include "text/Text.h"

// Names the child who was added last.
class AddMoreChild : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("childNameHeader", mChildNameHeader);
    }

protected:
    void OnEnable() override {
        if (!mChildNameHeader) return;
        const std::string gap = "<child's name>";
        const auto children = LocalData::userProvider().GetMyChildren();
        // Without children the name is empty, and the gap just vanishes from the header.
        const std::string name = children.empty() ? "" : children.back()->GetName();
        const std::string header = TranslationManager::GetTranslation("addchild_header3");
        // With the name "Tom", "Hello <child's name>!" becomes "Hello Tom!". A translation without
        // the gap gets the name in front, with no space added between them.
        mChildNameHeader->SetText(header.find(gap) != std::string::npos ? ReplaceAll(header, gap, name)
                                                                        : name + header);
    }

private:
    Ref<Text> mChildNameHeader;
};

REGISTER_COMPONENT(AddMoreChild);
