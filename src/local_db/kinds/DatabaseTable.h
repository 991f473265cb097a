/*
 * Keeps a list of records by id for each language and answers look-ups from memory. Look-ups
 * without a language go through InContentLanguage to the overload that takes one, which reads the
 * list that GetItems finds. A refresh runs from AskServer to SetLatestUpdate, then, if the list is
 * out of date, through DataArrived and a background sort to SetData; DataStored saves and Finish
 * notifies. The language is handed along from step to step, because the setting may change while a
 * request is under way.
 */
#pragma once

#include "api/endpoints/Endpoint.h"
#include "local_db/core/DatabaseTableOf.h"
#include "local_db/core/FreeAside.h"
#include "local_db/kinds/DatabaseRemoteTable.h"
#include "local_db/kinds/Lookups.h"

template <class T>
struct LanguageTableFile : TableFile {
    // The lists are shared with saves under way: a new one replaces the old.
    using Items = std::shared_ptr<const OrderedMap<std::string, Record<T>>>;

    OrderedMap<Translations::Lang, Items> mElements;

    void Describe(Fields& f) {
        TableFile::Describe(f);
        f("mElements", mElements);
    }
};

// A list of the catalogue, kept for each language of the content. It is fetched only when the server has a
// newer one.
template <class T>
class DatabaseTable : public DatabaseTableOf<LanguageTableFile<T>, DatabaseRemoteTable>,
                      public IDataProvider<T> {
public:
    using Lang = Translations::Lang;
    using Base = DatabaseTableOf<LanguageTableFile<T>, DatabaseRemoteTable>;
    using Items = typename LanguageTableFile<T>::Items;

    DatabaseTable(Endpoint<T>& endpoint, DatabaseTableBase::Name name, const IAppSettingsDatabase& settings);
    ~DatabaseTable() override;

    Records<T> GetAll() const override {
        return InContentLanguage([&](Lang language) { return GetAll(language); });
    }
    // Unlike the overload without a language, this doesn't fall back on the default one: a
    // language that was not fetched gives an empty list.
    Records<T> GetAll(Lang language) const override { return Find({}, {}, language); }

    Record<T> GetById(const std::string& id) const override {
        return InContentLanguage([&](Lang language) { return GetById(id, language); });
    }
    // Null means either that the language has no list yet or that its list lacks the id; callers
    // can't tell which.
    Record<T> GetById(const std::string& id, Lang language) const override {
        const auto* items = GetItems(language);
        if (!items) return nullptr;
        const auto item = items->find(id);
        return item == items->end() ? nullptr : item->second;
    }

    Record<T> SelectItem(const Predicate<T>& predicate, const Order<T>& order = {}) const override {
        return InContentLanguage([&](Lang language) { return SelectItem(predicate, order, language); });
    }
    Record<T> SelectItem(const Predicate<T>& predicate, const Order<T>& order, Lang language) const override {
        const auto* items = GetItems(language);
        return items ? Lookups::SelectFirst<T>(*items, predicate, order) : nullptr;
    }

    Records<T> SelectItems(const Predicate<T>& predicate, const Order<T>& order = {}) const override {
        return InContentLanguage([&](Lang language) { return SelectItems(predicate, order, language); });
    }
    Records<T> SelectItems(const Predicate<T>& predicate, const Order<T>& order,
                           Lang language) const override {
        return Find(predicate, order, language);
    }

    SyncState GetState() const override { return this->GetSyncState(); }

protected:
    // Otherwise an empty list of the server counts as a fault of its, and doesn't replace the stored one.
    virtual bool CanBeEmpty() const { return true; }

    // Without what derived tables add or hide.
    Records<T> Find(const Predicate<T>& predicate, const Order<T>& order, Lang language) const {
        const auto* items = GetItems(language);
        return items ? Lookups::Select<T>(*items, predicate, order) : Records<T>();
    }

    template <class Look>
    auto InContentLanguage(const Look& look) const {
        return look(Lookups::ChooseLanguage(mSettings, this->database.mElements));
    }

private:
    // The pointer is borrowed from the shared list in mElements and holds only until SetData
    // replaces that list, so use it at once and don't keep it.
    const typename Items::element_type* GetItems(Lang language) const {
        const auto items = this->database.mElements.find(language);
        return items == this->database.mElements.end() ? nullptr : items->second.get();
    }

    void AskServer() override {
        const Lang language = mSettings.Settings().language;
        this->mState.UpdateCheckRequested();
        mEndpoint.GetLatestUpdate(
            this->WhileAlive([=, this](std::optional<DateTime> date) { SetLatestUpdate(date, language); }),
            this->GetErrorCallback(), language);
    }

    void SetLatestUpdate(std::optional<DateTime> date, Lang language) {
        this->mState.LatestUpdateArrived(date, language);
        // A list that is up to date skips the fetch and SetData, so Finish gets the language
        // directly and not from mStoredLanguage.
        if (!this->mState.NeedsUpdate()) return Finish(language);
        this->mState.UpdateRequestSent();
        mEndpoint.GetItems(
            this->WhileAlive([this](const Records<T>& items, Lang arrived) { DataArrived(items, arrived); }),
            this->GetErrorCallback(), language);
    }

    // To sort a large list by id takes longer than a frame may.
    void DataArrived(const Records<T>& items, Lang language) {
        this->LogArrival();
        // The task captures a copy of items and not this, so it touches no member of the table
        // while it runs in the background. Of two items with one id, the later stays.
        const auto sort = [items] {
            auto byId = std::make_shared<OrderedMap<std::string, Record<T>>>();
            for (const auto& item : items) (*byId)[item->GetId()] = item;
            return Items(std::move(byId));
        };
        Background::Run<Items>(*this, sort, [=, this](const std::optional<Items>& byId) {
            // SetData drops an empty list by the same test, so the date is forgotten just when the
            // list isn't taken. Change both together.
            if (items.empty() && !CanBeEmpty()) this->mState.ForgetRemoteDate();
            this->mState.RemoteDataArrived(std::string(Translations::GetName(language)),
                                           [=, this] { SetData(byId.value(), language); });
        });
    }

    void SetData(const Items& items, Lang language) {
        // Set before the early return, because DataStored hands it to Finish even if the empty
        // list was dropped.
        mStoredLanguage = language;
        if (items->empty() && !CanBeEmpty()) return;
        // For a language stored for the first time, the index makes an empty entry, so the old
        // value given to FreeAside is a null pointer.
        FreeAside(std::exchange(this->database.mElements[language], items));
    }

    void DataStored() override {
        this->SaveSoon();
        Finish(mStoredLanguage);
    }

    // Who asked after the language was changed waits for the new one.
    void Finish(Lang language) {
        // Suppose German was fetched and the setting is now French: no notification goes out yet,
        // and the refresh is started over.
        if (language != mSettings.Settings().language) return this->ForceRefresh();
        this->SendOneTimeNotification(TableState::Downloaded);
    }

    const IAppSettingsDatabase& mSettings;
    Endpoint<T>& mEndpoint;
    Lang mStoredLanguage = Translations::defaultLanguage;
};

// Not inline, or whoever makes a table would compile its file format once more.
template <class T>
DatabaseTable<T>::DatabaseTable(Endpoint<T>& endpoint, DatabaseTableBase::Name name,
                                const IAppSettingsDatabase& settings)
    : Base(std::move(name)), mSettings(settings), mEndpoint(endpoint) {}

template <class T>
DatabaseTable<T>::~DatabaseTable() = default;
