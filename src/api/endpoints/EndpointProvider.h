/*
 * Gives the rest of the program its access to the server's lists, uploads and account calls,
 * without showing the classes behind them. Callers get references to shared objects that they
 * don't own and must not delete. The functions fall into groups by interface: lists by language,
 * lists by user, uploads, and accounts.
 */
#pragma once

#include "api/account/IAccountEndpoint.h"
#include "api/account/IAccountOTPEndpoint.h"
#include "api/endpoints/Endpoint.h"
#include "api/endpoints/IBookUserDataEndpoint.h"
#include "api/endpoints/INotificationEndpoint.h"
#include "data_model/catalogue/AssessmentQuestion.h"
#include "data_model/catalogue/Avatar.h"
#include "data_model/catalogue/BookPlaylists.h"
#include "data_model/catalogue/BookSeries.h"
#include "data_model/catalogue/ConfigData.h"
#include "data_model/catalogue/Country.h"
#include "data_model/catalogue/Faq.h"
#include "data_model/catalogue/Popular.h"
#include "data_model/catalogue/Shelf.h"
#include "data_model/catalogue/Taxonomy.h"
#include "data_model/catalogue/Term.h"
#include "data_model/catalogue/TutorialSlide.h"
#include "data_model/catalogue/UIText.h"
#include "data_model/catalogue/Whitelist.h"
#include "data_model/children/AnalizedVoices.h"
#include "data_model/children/BookBlacklist.h"
#include "data_model/children/CompTest.h"
#include "data_model/children/SpecialBook.h"
#include "data_model/results/BookReadingData.h"
#include "data_model/results/GamePlayResult.h"

// One of each endpoint, made when it is first asked for.
namespace EndpointProvider {

// Callbacks of these lists get the language back with the records. Only UITextEndpoint,
// BooksEndpoint and AssessmentQuestionEndpoint ask the server when their list changed; the others
// report no time, so they always count as newer.
Endpoint<Model::ConfigData>& ConfigDataEndpoint();
Endpoint<Model::TutorialSlide>& TutorialSlideEndpoint();
Endpoint<Model::Term>& TermEndpoint();
Endpoint<Model::Taxonomy>& TaxonomyEndpoint();
// Gives an empty list without asking the server.
Endpoint<Model::Shelf>& ShelfEndpoint();
Endpoint<Model::Badge>& BadgeEndpoint();
Endpoint<Model::Faq>& FaqEndpoint();
Endpoint<Model::Country>& CountryEndpoint();
Endpoint<Model::Popular>& PopularBooksEndpoint();
Endpoint<Model::BookSeries>& BookSeriesEndpoint();
Endpoint<Model::BookPlaylists>& BookPlaylistsEndpoint();
Endpoint<Model::Avatar>& AvatarEndpoint();
Endpoint<Model::UIText>& UITextEndpoint();
Endpoint<Model::Book>& BooksEndpoint();
Endpoint<Model::AssessmentQuestion>& AssessmentQuestionEndpoint();
Endpoint<Model::Whitelist>& GeoLocationEndpoint();  // books allowed in the country of the device
// Works like GeoLocationEndpoint but with another path, and its record has the id
// "whitelistPlaylists".
Endpoint<Model::Whitelist>& WhitelistPlaylistsEndpoint();

// Here the callback runs for one user at a time, so a caller must file the records under the user
// id it is given.
UserSpecificEndpoint<Model::BookBlacklist>& BookBlacklistEndpoint();
UserSpecificEndpoint<Model::AnalizedVoices>& AnalizedVoicesEndpoint();
UserSpecificEndpoint<Model::CompTest>& CompTestEndpoint();
UserSpecificEndpoint<Model::SpecialBook>& SpecialBooksEndpoint();
UserSpecificEndpoint<Model::GamePlayResult>& GamePlayResultEndpointGet();

// Shares its object with GamePlayResultEndpointGet, so anything the endpoint remembers is common
// to both.
IMultipleSendEndpoint<Model::GamePlayResult>& GamePlayResultEndpointSend();
IMultipleSendEndpoint<Model::BookReadingData>& ReadBookEndpoint();
IBookUserDataEndpoint& BookUserDataEndpoint();
INotificationEndpoint& NotificationEndpoint();

IAccountEndpoint& AccountEndpoint();
IAccountOTPEndpoint& AccountOTPEndpoint();

}  // namespace EndpointProvider
