/*
 * Ties the settings of the game to their field names and works out how much space the options of a
 * round take. GetSize picks its formula by type: two columns of fixed cells for picture with text,
 * a column of fixed lines for texts, a row for pictures. The round gives this size to its content
 * and divides it into grid cells again, so both have to count rows and gaps alike.
 */
#include "games/new_listening/NewListeningData.h"

void NewListeningData::Option::Describe(Fields& fields) {
    fields("text", text)("imgRes", imgRes)("imgColor", imgColor);
}

void NewListeningData::Round::Describe(Fields& fields) {
    fields("options", options)("soundRes", soundRes)("correctanswer", correctanswer);
}

void NewListeningData::Describe(Fields& fields) {
    BoardGameData::Describe(fields);
    fields("type", type)("randomize", randomize)("contentPositionY", contentPositionY);
    contentBg.Describe(fields, "contentBg");
    fields("contentBgImgType", contentBg.type)("contentBgBorderX", contentBg.borderX)("contentBgBorderY",
                                                                                      contentBg.borderY);
    fields("contentPaddingX", contentPaddingX)("contentPaddingY", contentPaddingY);
    fields("contentSpacingX", contentSpacingX)("contentSpacingY", contentSpacingY);
    fields("optionWidth", optionWidth)("optionHeight", optionHeight);
    fields("textFont", textFont)("textFontSize", textFontSize)("textAlignment", textAlignment)("textColor",
                                                                                               textColor);
    textBg.Describe(fields, "textBg");
    fields("textBgImgType", textBg.type)("textBgBorderX", textBg.borderX)("textBgBorderY", textBg.borderY);
    fields("textBgPaddingX", textBgPaddingX)("textBgPaddingY", textBgPaddingY)("rounds", rounds);
    fields("animdelay", animdelay)("answerdelay", answerdelay);
    fields("feedbackPosX", feedbackPosX)("feedbackPosY", feedbackPosY)("feedbackScale", feedbackScale);
    fields("soundIntro", soundIntro)("soundOutro", soundOutro);
    fields("soundCorrectAnswer", soundCorrectAnswer)("soundWrongAnswer", soundWrongAnswer);
}

Vec2 NewListeningData::GetSize(int aOptionCount, Vec2 aRoom) const {
    constexpr Vec2 cell{874, 270};
    constexpr float line = 146;
    const auto count = static_cast<float>(aOptionCount);
    // An unknown type keeps both values; texts keep the width and pictures the height.
    Vec2 size{optionWidth, optionHeight};
    if (Shows(Type::ImageAndText)) {
        // Rounds up, so that an odd option gets a row of its own: 5 options make 3 rows, and with
        // spacings of 20 the size is 1768 by 850.
        const auto rows = static_cast<float>((aOptionCount + 1) / 2);
        size = {2 * cell.x + contentSpacingX, rows * cell.y + contentSpacingY * (rows - 1)};
    } else if (Shows(Type::Text)) {
        // There is one gap fewer than lines: 4 texts with a spacing of 10 take 4 * 146 + 3 * 10 =
        // 614.
        size.y = count * line + contentSpacingY * (count - 1);
    } else if (Shows(Type::Image)) {
        size.x = count * optionWidth + contentSpacingX * (count - 1);
    }
    // Each axis is cut by itself, so a full room can change the proportions.
    return {std::min(size.x, aRoom.x), std::min(size.y, aRoom.y)};
}
