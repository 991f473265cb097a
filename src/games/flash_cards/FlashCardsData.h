/*
 * Maps the flat keys of the game data onto two cards. Describe goes through the array and builds
 * each key from the card's number, so a card's place in the array decides which keys it gets.
 */
#pragma once

#include <array>
#include <string>

#include "base/Fields.h"

// The game data of flash cards. Each card's members end with its number: "card1", "animbutton2show".
struct FlashCardsData {
    struct Card {
        std::string card;
        std::string button;  // plays the effect
        std::string effect;
        std::string buttonShow;  // animations of the button
        std::string buttonHide;
        std::string recordButton;
        std::string recordButtonShow;
        std::string recordButtonHide;
        std::string text;  // to be said
    };
    // FlashCards walks its two sides with the same index, so both arrays must keep the same
    // length.
    std::array<Card, 2> cards;

    void Describe(Fields& fields) {
        for (std::size_t i = 0; i < cards.size(); ++i) {
            Card& card = cards[i];
            // Keys count from 1 and the array from 0: `cards[1]` takes "recbutton2" and
            // "animrecbutton2hide", with the number before the suffix.
            const std::string number = std::to_string(i + 1);
            fields("card" + number, card.card)("button" + number, card.button)("effect" + number,
                                                                               card.effect);
            fields("animbutton" + number + "show", card.buttonShow)("animbutton" + number + "hide",
                                                                    card.buttonHide);
            fields("recbutton" + number, card.recordButton);
            fields("animrecbutton" + number + "show", card.recordButtonShow);
            fields("animrecbutton" + number + "hide", card.recordButtonHide)("text" + number, card.text);
        }
    }
};
