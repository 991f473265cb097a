/*
 * Takes a link from its arrival to a signed-in user and a screen. OpenPendingLink reads the
 * pending text and hands it to Open, or first to WaitForBook when its book isn't stored; CarryOut
 * then picks the way to sign in. A platform's client token or code takes a detour: the service
 * answers with another address, which RefreshAppWithNewDeeplink turns into a second CarryOut.
 * Answers can come after a newer link was opened, so callbacks remember the value of openedLinks
 * and compare it. LinkState holds the return address and the restriction to the book, and Fail
 * resets both.
 */
#include "app/links/ProcessDeeplinkManager.h"

#include "api/account/ClasseraLoginHelper.h"
#include "api/engine/APIRequestHandler.h"
#include "api/engine/AccountHandler.h"
#include "app/registration/ParentalGate.h"
#include "base/Clock.h"
#include "base/Logging.h"
#include "base/Replace.h"
#include "data_model/catalogue/Book.h"
#include "data_model/providers/IUserProvider.h"
#include "desktop/LinkService.h"
#include "device/Application.h"
#include "local_db/LocalData.h"
#include "net/HttpAddress.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/QueryParamList.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "session/BookRatingAPIManager.h"
#include "session/LinkState.h"
#include "session/Users.h"

REGISTER_COMPONENT(ProcessDeeplinkManager);

namespace {

using SSOType = ActivationLink::SSOData::Type;

constexpr const char* loadingScreen = "DeepLinkLoadingScreen";
// Raised by Open alone. RefreshAppWithNewDeeplink leaves it as it is, since it continues the same
// link and the number its callbacks remember must still match.
int openedLinks = 0;

bool IsStored(const std::string& bookId) { return LocalData::bookTable().GetById(bookId) != nullptr; }

bool LeadsSomewhere(const ActivationLink& link) {
    // Without a book some means of signing in is enough; a return address or a web library user
    // alone is not. With a book, only its being stored counts.
    if (!link.bookId) return link.ssoData || !link.webLibraryToken.empty() || !link.studentCode.empty();
    LogInfo("Deeplink - OpenBook: " + *link.bookId + (link.ssoData ? " True" : " False"));
    return IsStored(*link.bookId);
}

// Escaped as a whole, or written out but for its "?".
std::string ReadAddress(const std::string& value) {
    return HttpAddress::IsWeb(value) ? ReplaceAll(value, "%3F", "?") : HttpAddress::Unescape(value);
}

void OpenTarget(const ActivationLink& link) {
    if (!link.bookId) return PresenterNavigator::OpenScreen("Library", nullptr, 0);
    PresenterNavigator::OpenScreen(
        "BookDetails",
        QueryParamList::Of("BookDetails",
                           {{"bookId", *link.bookId}, {"bookSeriesId", ""}, {"bookPlaylistsId", ""}}));
}

// What the account before still has to send would go out with the tokens of the next one, and a sign-in that
// a form has begun would take its place. Without a network nobody can sign in, so whoever is there stays. Any
// other sign-out forgets the return address.
void SignOutForLink() {
    if (!APIRequestHandler::IsOnline()) return;
    // Has to be a copy: the listener set in OnCreate clears LinkState::returnUrl on signing out,
    // and a reference would be empty with it.
    const std::string returnUrl = LinkState::returnUrl;
    LocalData::userProvider().LogOut();
    LinkState::returnUrl = returnUrl;
}

void SwitchUser(const std::string& userId) {
    LocalData::userProvider().SwitchUser(userId);
    // Asked for after the switch, so that the query belongs to the new user.
    BookRatingAPIManager::QueryBookRatings();
}

void OpenTargetAs(const std::string& userId, const ActivationLink& link) {
    SwitchUser(userId);
    OpenTarget(link);
}

// Whoever could not be signed in sees the target all the same, unless a later link has led elsewhere.
IUserProvider::Callback<LoginState> OpenAfterSignIn(const ActivationLink& link) {
    // Holds a copy of the link, because the answer comes when the caller's reference may be gone.
    // If another link was opened meanwhile, the active screen is only renewed for the user now
    // there.
    return [link, number = openedLinks](LoginState state, IUserProvider::Code) {
        if (state == LoginState::LoggedIn && !link.webLibraryUser.empty()) SwitchUser(link.webLibraryUser);
        number == openedLinks ? OpenTarget(link) : PresenterNavigator::RenewActiveScreen();
    };
}

}  // namespace

void ProcessDeeplinkManager::OnCreate() {
    // A second instance leaves before it registers anything, so the first keeps its hooks and
    // listeners.
    if (Instance) return GetObject().Destroy();
    Instance = this;
    GetObject().SetPersistent();
    Model::QuitHandlerManager::AddNewHandlerMiddle(*this);
    LinkService::EventLinkActivated().Add(this, &ProcessDeeplinkManager::OnLinkActivated);
    // This static hook holds a bare `this`, so it must not outlive the component; OnDestroy
    // empties it.
    ClasseraLoginHelper::activeAppWithDeeplink = [this](const auto& link, auto onSuccess, auto onError) {
        RefreshAppWithNewDeeplink(link, {onSuccess, onError});
    };
    LocalData::userProvider().InnerStateChanged().Add(*this, [](UsertableInnerState state) {
        if (state == UsertableInnerState::NotLoggedIn) LinkState::returnUrl.clear();
    });
    LogInfo(deepLinkUrl.empty() ? "DEEPLINK INITIALIZED"
                                : "STARTED BY DEEPLINK URL: " + ActivationLink::ForLog(deepLinkUrl));
}

void ProcessDeeplinkManager::OnDestroy() {
    Model::QuitHandlerManager::Remove(*this);
    // A duplicate that OnCreate turned away is destroyed too, and without the test it would take
    // the hook from the instance that stays.
    if (Instance == this) ClasseraLoginHelper::activeAppWithDeeplink = {};
}

void ProcessDeeplinkManager::OnMyAppQuit() {
    // The address came with a link and could be anything, so only a web address is passed to the
    // system.
    if (HttpAddress::IsWeb(LinkState::returnUrl)) Application::OpenAddress(LinkState::returnUrl);
}

// A link arrives

void ProcessDeeplinkManager::OnLinkActivated(const std::string& link) {
    LogInfo("DEEPLINK URL: " + ActivationLink::ForLog(link) + " Already open");
    // Stored first in any case. Before there is a navigator it stays here until somebody calls
    // OpenPendingLink, and a further link replaces it.
    deepLinkUrl = link;
    if (PresenterNavigator::Instance) OpenPendingLink();
}

bool ProcessDeeplinkManager::OpenPendingLink(std::function<void()> onDeadEnd) {
    if (deepLinkUrl.empty()) return false;
    // Emptied while reading, so a link is tried once, even when it turns out unreadable.
    const auto link = ActivationLink::Read(std::exchange(deepLinkUrl, ""));
    if (!link) return false;
    // Must be set before Open, since StartClientSignIn takes the return address from LinkState and
    // not from the link.
    if (link->returnUrl) LinkState::returnUrl = ReadAddress(*link->returnUrl);
    if (LeadsSomewhere(*link)) {
        // Ends what an earlier link still has waiting, which would otherwise open its own target
        // later. It stands here and not in Open because WaitForBook, a routine itself, calls Open
        // too.
        StopRoutines();
        Open(*link);
        return true;
    }
    // From here on the answer is true although the book may never turn up; `onDeadEnd` is then the
    // only sign of it.
    if (!link->bookId) return false;
    if (onDeadEnd) PresenterNavigator::OpenScreen(loadingScreen);
    StartRoutine(WaitForBook(*link, std::move(onDeadEnd)));
    return true;
}

void ProcessDeeplinkManager::Open(const ActivationLink& link) {
    // Raised before CarryOut starts, so that the callbacks made there remember the number of this
    // link.
    ++openedLinks;
    LinkState::isUserRestrictedToBookView = link.bookId && link.ssoData;
    PresenterNavigator::OpenScreen(loadingScreen);
    StartRoutine(CarryOut(link, {}));
}

Routine ProcessDeeplinkManager::WaitForBook(ActivationLink link, std::function<void()> onDeadEnd) {
    // Shared with the callback, because the refresh may answer after the time is up and the
    // routine has ended. The parameters are values for a like reason: the routine outlives the
    // call that started it.
    const auto isRefreshed = std::make_shared<bool>(false);
    LocalData::RefreshBooks([isRefreshed] { *isRefreshed = true; });
    const double end = Clock::GetTime() + refreshTime;
    // Whichever comes first: an answer after 2 seconds ends the wait then, silence ends it after
    // 7. Either way the stored books are looked at again.
    const Until known{[isRefreshed, end] { return *isRefreshed || Clock::GetTime() >= end; }};
    co_await known;
    if (LeadsSomewhere(link)) {
        Open(link);
    } else if (onDeadEnd) {
        onDeadEnd();
    }
}

void ProcessDeeplinkManager::RefreshAppWithNewDeeplink(const std::string& address, const Caller& caller) {
    if (AccountHandler::IsOutdated()) return;  // a later link has signed in somebody else
    auto query = ActivationLink::ParseQueryString(address);
    const ActivationLink answer = ActivationLink::FromQuery(query);
    // "token" is asked for by name because GetSSOData also accepts a clientToken or clientCode,
    // and an answer with one of those would start the client sign-in all over again.
    if (!query.contains("token") || !answer.ssoData) {
        return Fail(caller, query.contains("exceptionMessage") ? query["exceptionMessage"] : "SSO Failed");
    }
    // Only the sign-in and a stored book are taken over from the answer. With a book that isn't
    // stored, the user ends up in the library.
    ActivationLink link{.ssoData = answer.ssoData};
    if (answer.bookId && IsStored(*answer.bookId)) link.bookId = answer.bookId;
    LinkState::isUserRestrictedToBookView = link.bookId.has_value();
    StartRoutine(CarryOut(link, caller));
}

// Signing in

Routine ProcessDeeplinkManager::CarryOut(ActivationLink link, Caller caller) {
    co_await Seconds{waitTime};
    // The first match wins. After a sign-in with SSO this runs again without ssoData, so the later
    // branches get their turn. A student code next to a book is passed over and the book just
    // opens.
    if (link.ssoData) {
        SignInWithSSO(link, caller);
    } else if (!link.webLibraryToken.empty()) {
        SignInWithCustomToken(link);
    } else if (!link.studentCode.empty() && !link.bookId) {
        SignInWithStudentCode(link);
    } else {
        OpenTarget(link);
    }
}

void ProcessDeeplinkManager::SignInWithSSO(const ActivationLink& link, const Caller& caller) {
    // Bound by position, so the names depend on the order of the members in SSOData.
    const auto& [type, token, provider] = *link.ssoData;
    LogInfo("SignInWIthSSO: " + provider);
    if (type == SSOType::zovevovToken) return Fail(caller, "SSO Failed");
    if (type != SSOType::serverToken) return StartClientSignIn(link);

    ActivationLink rest = link;
    // Without this, CarryOut would sign in with the same token again after each success.
    rest.ssoData.reset();
    // The component may be gone when the answer comes; the Ref shows it, where a bare `this` would
    // not.
    const auto onAnswer = [self = Ref<ProcessDeeplinkManager>(this), rest, caller, number = openedLinks](
                              LoginState state, IUserProvider::Code code) {
        const bool isForm = static_cast<bool>(caller.onSuccess);  // which goes on by itself
        if (!self) return;
        if (!isForm && number != openedLinks) return PresenterNavigator::RenewActiveScreen();
        if (state != LoginState::LoggedIn)
            return self->Fail(caller, "refused with " + std::to_string(code.value_or(0)),
                              code ? static_cast<Model::ErrorCode>(*code) : Model::ErrorCode::InvalidData);
        LogInfo("SSO Login: LoggedIn");
        if (!isForm) self->StartRoutine(self->CarryOut(rest, {}));
    };
    SignOutForLink();
    // A form's onSuccess is passed on here, which is why the callback above continues only for
    // links.
    LocalData::userProvider().LoginWithSSO(onAnswer, token, provider, caller.onSuccess);
}

void ProcessDeeplinkManager::StartClientSignIn(const ActivationLink& link) {
    const auto isLatest = [self = Ref<ProcessDeeplinkManager>(this), number = openedLinks] {
        return self && number == openedLinks;
    };
    const auto onLink = [this, isLatest](const std::string& next) {
        // `this` is used only after isLatest has found the component still there.
        if (isLatest()) RefreshAppWithNewDeeplink(next, {});
    };
    const auto onError = [this, isLatest](const std::string& message, Model::ErrorCode code) {
        LogWarning("[ERROR] Error callback received from server during a try to perform an SSO Login :" +
                   message + " " + Model::GetName(code));
        if (isLatest()) Fail({}, "SSO Failed");
    };
    IUserProvider& users = LocalData::userProvider();
    const SSOType type = link.ssoData->type;
    // The call escapes them again.
    const std::string secret = HttpAddress::Unescape(link.ssoData->sentData);
    const std::string provider = HttpAddress::Unescape(link.ssoData->ssoid);
    const std::string& back = LinkState::returnUrl;
    // Server and zovevov tokens have been dealt with in SignInWithSSO, so whatever isn't a
    // clientToken here is a clientCode.
    if (link.bookId && type == SSOType::clientToken) {
        users.StartSSOBookLoginProcessWithClientToken(onLink, onError, *link.bookId, provider, secret, back);
    } else if (link.bookId) {
        users.StartSSOBookLoginProcessWithClientCode(onLink, onError, *link.bookId, provider, secret, back);
    } else if (type == SSOType::clientToken) {
        users.StartSSOLoginProcessWithClientToken(onLink, onError, provider, secret, back);
    } else {
        users.StartSSOLoginProcessWithClientCode(onLink, onError, provider, secret, back);
    }
}

void ProcessDeeplinkManager::SignInWithCustomToken(const ActivationLink& link) {
    IUserProvider& users = LocalData::userProvider();
    // A user already known to this account needs no sign-in, just a switch. For others the token
    // goes to the service.
    if (const auto named = users.GetUser(link.webLibraryUser)) {
        LogInfo("SignInWithCustomToken: Logged In User");
        // Nobody checks the token of a link that stays within the account.
        const bool isGated = Users::GetActiveChild() && !Users::AsChild(named);
        return isGated ? AskGrownUp(link) : OpenTargetAs(link.webLibraryUser, link);
    }
    LogInfo("SignInWithCustomToken: Login needed");
    SignOutForLink();
    users.LoginWithWebLibraryToken(OpenAfterSignIn(link), link.webLibraryToken);
}

void ProcessDeeplinkManager::AskGrownUp(const ActivationLink& link) {
    // A listener left over from an earlier link would otherwise act on this answer as well and
    // open its own target.
    ParentalGate::ClearEventFinished();
    ParentalGate::EventFinished.Add(*this, [link](bool isPassed) {
        // Failing the gate still opens the target, but for the user who is already there.
        isPassed ? OpenTargetAs(link.webLibraryUser, link) : OpenTarget(link);
    });
    PresenterNavigator::OpenScreen("ParentalGate");
}

void ProcessDeeplinkManager::SignInWithStudentCode(const ActivationLink& link) {
    LogInfo("SignInWithCustomStudentCode: Login needed");
    SignOutForLink();
    // CarryOut sends only links without a book here, so the library opens whether or not the code
    // is accepted.
    LocalData::userProvider().LoginWithAccessToken(OpenAfterSignIn(link), link.studentCode);
}

void ProcessDeeplinkManager::Fail(const Caller& caller, const std::string& reason, Model::ErrorCode code) {
    // Reset before anybody is told, so neither a form nor the error screen meets the state of the
    // failed link. A form shows the error itself; only links get the window.
    LinkState::returnUrl.clear();
    LinkState::isUserRestrictedToBookView = false;
    if (caller.onError) return caller.onError(reason, code);
    LogWarning("OpenSSOFailedWindow: " + reason);
    StartRoutine(OpenSSOFailedWindow());
}

Routine ProcessDeeplinkManager::OpenSSOFailedWindow() {
    co_await Seconds{waitTime};
    PresenterNavigator::OpenScreen("SSOError");
}
