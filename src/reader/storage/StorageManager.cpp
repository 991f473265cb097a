#include "base/Files.h"
#include "base/Numbers.h"
#include "book_delivery/LrrHandler.h"
#include "data_model/catalogue/Book.h"
#include "data_model/providers/IAppSettingsDatabase.h"
#include "local_db/LocalData.h"
#include "local_db/LrrPaths.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/translation/TranslationManager.h"
#include "text/Text.h"

namespace {

std::string FormatSize(float bytes) { return std::to_string(Numbers::Round(bytes / 1048576)) + " mb"; }

}  // namespace

// One stored archive.
class BookFileItem : public Component {
public:
    Event<> OnFileDeleted;

    void Describe(Fields& f) override {
        Component::Describe(f);
        f("titleText", titleText)("sizeText", sizeText);
        f.Operation("Delete", &BookFileItem::Delete);
    }

    void SetFile(BookFileHandle file) {
        lrrFile = std::move(file);
        const auto book = LocalData::bookTable().GetById(lrrFile.bookId);
        const bool isCurrent = book && lrrFile.fileName == LrrHandler::LrrFileName(
                                                               lrrFile.bookId, book->lrrVersion.value_or(""));
        titleText->SetText(isCurrent
                               ? book->title.value_or("")
                               : TranslationManager::GetTranslation("storage_obsolete") + lrrFile.bookId);
        sizeText->SetText(FormatSize(lrrFile.size));
    }

    void Delete() {
        Files::Remove(lrrFile.fileName);
        OnFileDeleted();
    }

private:
    BookFileHandle lrrFile;
    Ref<Text> titleText;
    Ref<Text> sizeText;
};

// Lists the stored archives with their sizes.
class StorageManager : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("itemPrefab", itemPrefab)("container", container)("fullSizeText", fullSizeText);
        f("shownWithFiles", mShownWithFiles)("shownWithoutFiles", mShownWithoutFiles);
        f.Operation("Refresh", &StorageManager::Refresh).Operation("DeletAll", &StorageManager::DeletAll);
    }

    void Refresh() {
        for (SceneObject* row : container->GetChildren()) row->Destroy();
        const auto files = LocalData::settingsDatabase().LrrFiles();
        float fullSize = 0;
        for (const BookFileHandle& file : files) {
            auto* item = SceneObject::Copy(itemPrefab, container.Get()).Get<BookFileItem>();
            item->SetFile(file);
            item->OnFileDeleted.Add(this, &StorageManager::Refresh);
            fullSize += file.size;
        }
        fullSizeText->SetText(FormatSize(fullSize));
        if (mShownWithFiles) mShownWithFiles->SetActive(!files.empty());
        if (mShownWithoutFiles) mShownWithoutFiles->SetActive(files.empty());
    }

    void DeletAll() {
        Files::Remove(LrrPaths::PathBase());
        Files::CreateFolder(LrrPaths::PathBase());
        Refresh();
    }

protected:
    void OnEnable() override { Refresh(); }

private:
    Template itemPrefab;
    Ref<SceneObject> container;
    Ref<Text> fullSizeText;
    Ref<SceneObject> mShownWithFiles;
    Ref<SceneObject> mShownWithoutFiles;
};

REGISTER_COMPONENT(BookFileItem);
REGISTER_COMPONENT(StorageManager);
