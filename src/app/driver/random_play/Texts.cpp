/*
 * Draws the random input of the play: an account, text for a form field, a link from outside and
 * rules for a failing service. The functions keep no state of their own; what they return follows
 * from their arguments and the next draws of the dice, so an added or moved draw shifts whatever
 * is drawn after it. A Person picked first is handed to MakeSensibleText, so that the fields of
 * one form fit together. MakeNonsense serves by itself and also to damage what MakeLink has built.
 */
#include "app/driver/random_play/Texts.h"

#include <array>

#include "app/registration/ParentalGate.h"
#include "driver/MemberText.h"
#include "scene/Member.h"
#include "scene/SceneObject.h"

namespace RandomPlay {

// Each row keeps a username, password and access code together. A code may stand in two rows:
// THEO07 goes with the family's sign-in as well as with theo.park.
Person PickPerson(Dice& dice) {
    constexpr std::array<Person, 8> people{{{"family@demo.example", "Picture-books1", "THEO07"},
                                            {"mila.park", "Mila-reads4", "MILA04"},
                                            {"theo.park", "Theo-reads7", "THEO07"},
                                            {"ines.park", "Ines-reads10", "INES10"},
                                            {"teacher@demo.example", "Chalk-and-stars2", "INES10"},
                                            {"sam@demo.example", "Just-arrived3", "LENA06"},
                                            {"lena.novak", "Lena-reads6", "LENA06"},
                                            {"omar.haddad", "Omar-reads8", "OMAR08"}}};
    return dice.Pick(people);
}

std::string MakeSensibleText(const SceneObject& field, const Person& person, Dice& dice) {
    // Comes before the names, because the gate's own "answer" field holds what has to be typed,
    // whatever the input field is called.
    if (const auto* gate = field.GetAbove<ParentalGate>())
        return ToText(Member::FindField(gate->GetObject(), "answer"));
    const std::string& name = field.GetName();
    const bool isSignIn = field.GetPath().find("/Login/") != std::string::npos;
    // Drawn before the name is looked at, so the field's name doesn't change this draw. Starting
    // from 1000 gives four digits, which makes "740012" plus 4711 a number of ten.
    const std::string number = std::to_string(1000 + dice.Below(9000));
    if (name == "UserName") return isSignIn ? person.username : "reader" + number;
    // By its ending, so that fields such as OldPassword and NewPassword get the same text and a
    // repeated password matches.
    if (name.ends_with("Password")) return person.password;
    if (name == "AccessCode") return person.accessCode;
    if (name == "Email" || name == "Address") return "reader" + number + "@demo.example";
    if (name == "InputFilter") return "+44";
    if (name == "Number") return isSignIn ? dice.Pick({"2000000001", "2000000002"}) : "740012" + number;
    if (name == "Code") return "246810";
    if (name == "Name") return dice.Pick({"Kim Lee", "Noa", "小明"});
    return dice.Pick({"sock", "the", "frog", "a", "月亮", "Number Nine"});
}

std::string MakeNonsense(Dice& dice) {
    std::string text;
    // Up to three parts, none of them empty, so the text isn't either. The byte \xff is no valid
    // UTF-8, so whoever takes the text must bear that too.
    for (int parts = 1 + dice.Below(3); parts > 0; --parts) {
        const char* part =
            dice.Pick({" ",     "0",   "-1",       "99999999999", "e",   "é",  "e\u0301", "月", "👩‍👧",
                       "مرحبا", "<b>", "</color>", "<size=999>",  "{0}", "%s", "%",       "\\", "\"",
                       "../",   "@",   "&a=",      "(",           "*",   "\t", "\xff"});
        // A long run now and then: eleven digits a hundred times make 1100 characters.
        for (int times = dice.OneIn(8) ? 100 : 1; times > 0; --times) text += part;
    }
    return text;
}

std::string MakeLink(Dice& dice) {
    const std::string book = std::to_string(9 + dice.Below(16));
    const std::string school = "?ssoId=classera&clientToken=";
    const std::array ends{"book/" + book,
                          "?bookId=" + book,
                          "?book=" + book + "&returnUrl=https://school.demo.example/",
                          std::string("?studentcode=70eea4f0c407c766ca9e9bfa870951ac"),
                          school + "demo-pupil",
                          school + "demo-pupil&book=" + book,
                          school + "wrong",
                          std::string("?webLibraryToken=70eea4f0c407c766ca9e9bfa870951ac&webLibraryUser=12")};
    std::string link = dice.Pick({"lirrareading://", "https://read.demo.example/"});
    link += dice.Pick(ends);
    if (dice.OneIn(4)) link.resize(1 + dice.Below(link.size()));
    if (dice.OneIn(4)) {
        // Drawn from the length after the cut; the length before it could lead past the end, where
        // insert throws.
        const int place = dice.Below(link.size());
        link.insert(place, MakeNonsense(dice));
    }
    return link;
}

// A page of another network stands in for every answer; nothing has reached the service.
std::string MakeFailure(Dice& dice) {
    if (dice.OneIn(6))
        return R"([{"call": "*", "status": 200, "body": "<html>Please sign in</html>", "times": -1}])";
    if (dice.OneIn(5))
        return R"([{"call": "GET mobile/*", "odd": )" + std::to_string(dice.Below(1000)) +
               R"(, "times": -1}])";
    const std::string call =
        dice.Pick({"GET *", "POST *", "PUT *", "DELETE *", "GET mobile/*", "POST mobile/*"});
    // Each choice is one whole JSON member, so it fits between "call" and "times" as it is:
    // [{"call": "PUT *", "status": 503, "times": 3}].
    const std::string answer = dice.Pick(
        {R"("status": 500)", R"("status": 503)", R"("status": 404)", R"("status": 401)", R"("status": 400)",
         R"("cut": 10)", R"("body": "<html>")", R"("body": "{}")", R"("body": "null")", R"("body": "")"});
    return R"([{"call": ")" + call + "\", " + answer + R"(, "times": )" + dice.Pick({"1", "3", "-1"}) + "}]";
}

}  // namespace RandomPlay
