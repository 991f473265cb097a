/*
 * Lists the kinds of games and gives each its name as text. The names are found by position, so
 * the enum and the array have to keep the same order.
 */
#pragma once

#include <array>

#include "base/FieldType.h"

enum class GameType {
    ColoringBook,
    DragAndDrop,
    DragToGroup,
    FlashCards,
    Labelling,
    LabellingWithWrong,
    Listening,
    Maze,
    MemoryGame,
    PhotoAlbum,
    Quiz,
    TextCompletion,
    UnjumbleSentences,
    WordFinder,
    WordOrdering,
    NewListening,
    WordConnect,
    VoiceRecording,
    /* Lies far outside the array of names and has no entry there, so it must not be used as an
       index. */
    None = 999,
};

template <>
struct EnumNames<GameType> {
    /* Entry i names the enumerator of value i, from 0 for ColoringBook to 17 for VoiceRecording. A
       kind added in the middle of one list has to go to the same place in the other. */
    static constexpr std::array names{"ColoringBook",      "DragAndDrop", "DragToGroup",
                                      "FlashCards",        "Labelling",   "LabellingWithWrong",
                                      "Listening",         "Maze",        "MemoryGame",
                                      "PhotoAlbum",        "Quiz",        "TextCompletion",
                                      "UnjumbleSentences", "WordFinder",  "WordOrdering",
                                      "NewListening",      "WordConnect", "VoiceRecording"};
};
