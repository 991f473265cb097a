#pragma once

#include <string>

#include "app/driver/random_play/Dice.h"

class SceneObject;

// What the player types, and what reaches the program from outside.
namespace RandomPlay {

// One of the stand-in service's people.
struct Person {
    const char* username;
    const char* password;
    const char* accessCode;
};
Person PickPerson(Dice& dice);

// What gets the form of this field through.
std::string MakeSensibleText(const SceneObject& field, const Person& person, Dice& dice);
std::string MakeNonsense(Dice& dice);

std::string MakeLink(Dice& dice);     // good or damaged
std::string MakeFailure(Dice& dice);  // rules for the service

}  // namespace RandomPlay
