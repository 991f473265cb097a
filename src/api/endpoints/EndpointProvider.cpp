/*
 * Makes the endpoints of the program and hands them out by their interfaces. Plain lists of the
 * catalogue come from List, which needs only a path and sometimes a function that amends the
 * items; endpoints with a class of their own come from Get. Both keep the object in a static
 * local, so it is built at the first call and the same one is returned afterwards.
 */
#include "api/endpoints/EndpointProvider.h"

#include "api/account/AccountEndpoint.h"
#include "api/account/AccountOTPEndpoint.h"
#include "api/endpoints/catalogue/AssessmentQuestionEndpoint.h"
#include "api/endpoints/catalogue/BooksEndpoint.h"
#include "api/endpoints/catalogue/ShelfEndpoint.h"
#include "api/endpoints/catalogue/UITextEndpoint.h"
#include "api/endpoints/catalogue/WhitelistEndpoint.h"
#include "api/endpoints/children/AnalizedVoicesEndpoint.h"
#include "api/endpoints/children/BookBlacklistEndpoint.h"
#include "api/endpoints/children/BookUserDataEndpoint.h"
#include "api/endpoints/children/ComprehensionTestEndpoint.h"
#include "api/endpoints/children/NotificationEndpoint.h"
#include "api/endpoints/children/SpecialBooksEndpoint.h"
#include "api/endpoints/uploads/GamePlayResultEndpoint.h"
#include "api/endpoints/uploads/ReadBookEndpoint.h"

namespace {

// Tables find records by their id, but some lists come without.
template <class T>
void NumberThose(std::vector<T>& items) {
    // Counts only the items it names: the ids "", "a", "" become "cust1", "a", "cust2". The names
    // depend on the order of the list, so they may move to other items when the list changes.
    int count = 0;
    for (T& item : items) {
        if (item.GetId().empty()) item.id = "cust" + std::to_string(++count);
    }
}

void NameByKey(std::vector<Model::ConfigData>& rows) {
    // Replaces an id that the row may already have.
    for (Model::ConfigData& row : rows) row.id = row.key;
}

// There is one static for each T, not for each path: a second call with the same T but another
// path would get the first endpoint. Give each record type a single path here.
template <class T>
Endpoint<T>& List(
    const char* path, void (*amend)(std::vector<T>&) = [](std::vector<T>&) {}) {
    static CatalogueEndpoint<T> endpoint(path, amend);
    return endpoint;
}

// The key is the class of the endpoint, so two functions that name the same class share one
// object.
template <class T>
T& Get() {
    static T endpoint;
    return endpoint;
}

}  // namespace

namespace EndpointProvider {

// CatalogueEndpoint leaves out records without an id after amending them, so rows that had only a
// key are kept thanks to NameByKey.
Endpoint<Model::ConfigData>& ConfigDataEndpoint() { return List<Model::ConfigData>("config", NameByKey); }
Endpoint<Model::TutorialSlide>& TutorialSlideEndpoint() {
    return List<Model::TutorialSlide>("tutorialslideshows");
}
Endpoint<Model::Term>& TermEndpoint() { return List<Model::Term>("terms"); }
Endpoint<Model::Taxonomy>& TaxonomyEndpoint() { return List<Model::Taxonomy>("taxonomies"); }
Endpoint<Model::Badge>& BadgeEndpoint() { return List<Model::Badge>("badges"); }
Endpoint<Model::Faq>& FaqEndpoint() { return List<Model::Faq>("faq", NumberThose); }
Endpoint<Model::Country>& CountryEndpoint() { return List<Model::Country>("countries"); }
Endpoint<Model::Popular>& PopularBooksEndpoint() {
    return List<Model::Popular>("books/popular", NumberThose);
}
Endpoint<Model::BookSeries>& BookSeriesEndpoint() { return List<Model::BookSeries>("bookSeries"); }
Endpoint<Model::BookPlaylists>& BookPlaylistsEndpoint() {
    return List<Model::BookPlaylists>("bookPlaylists");
}
Endpoint<Model::Avatar>& AvatarEndpoint() { return List<Model::Avatar>("avatars"); }

// Two lists have the type Model::Whitelist, so each has its own static instead of going through
// List.
Endpoint<Model::Whitelist>& GeoLocationEndpoint() {
    static WhitelistEndpoint endpoint("whitelist");
    return endpoint;
}
Endpoint<Model::Whitelist>& WhitelistPlaylistsEndpoint() {
    static WhitelistEndpoint endpoint("whitelistPlaylists");
    return endpoint;
}

// The leading :: is needed, because inside this namespace the plain name means the function and
// not the class.
Endpoint<Model::Shelf>& ShelfEndpoint() { return Get<::ShelfEndpoint>(); }
Endpoint<Model::UIText>& UITextEndpoint() { return Get<::UITextEndpoint>(); }
Endpoint<Model::Book>& BooksEndpoint() { return Get<::BooksEndpoint>(); }
Endpoint<Model::AssessmentQuestion>& AssessmentQuestionEndpoint() {
    return Get<::AssessmentQuestionEndpoint>();
}

UserSpecificEndpoint<Model::BookBlacklist>& BookBlacklistEndpoint() { return Get<::BookBlacklistEndpoint>(); }
UserSpecificEndpoint<Model::AnalizedVoices>& AnalizedVoicesEndpoint() {
    return Get<::AnalizedVoicesEndpoint>();
}
UserSpecificEndpoint<Model::CompTest>& CompTestEndpoint() { return Get<ComprehensionTestEndpoint>(); }
UserSpecificEndpoint<Model::SpecialBook>& SpecialBooksEndpoint() { return Get<::SpecialBooksEndpoint>(); }
UserSpecificEndpoint<Model::GamePlayResult>& GamePlayResultEndpointGet() {
    return Get<GamePlayResultEndpoint>();
}

// The same object as GamePlayResultEndpointGet returns, seen through its other interface.
IMultipleSendEndpoint<Model::GamePlayResult>& GamePlayResultEndpointSend() {
    return Get<GamePlayResultEndpoint>();
}
IMultipleSendEndpoint<Model::BookReadingData>& ReadBookEndpoint() { return Get<::ReadBookEndpoint>(); }
IBookUserDataEndpoint& BookUserDataEndpoint() { return Get<::BookUserDataEndpoint>(); }
INotificationEndpoint& NotificationEndpoint() { return Get<::NotificationEndpoint>(); }

IAccountEndpoint& AccountEndpoint() { return Get<::AccountEndpoint>(); }
IAccountOTPEndpoint& AccountOTPEndpoint() { return Get<::AccountOTPEndpoint>(); }

}  // namespace EndpointProvider
