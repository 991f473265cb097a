/*
 * Steps ICU's line break iterator through the text and notes each boundary, as forced when its
 * rule status lies in the hard range. The iterator is opened once and shared by later calls, so
 * calls must not overlap.
 */
#include "text/LineBreaks.h"

#include <unicode/ubrk.h>

std::vector<LineBreak> FindLineBreaks(std::u16string_view text) {
    struct Close {
        void operator()(UBreakIterator* iterator) const { ubrk_close(iterator); }
    };
    UErrorCode status = U_ZERO_ERROR;
    static const std::unique_ptr<UBreakIterator, Close> iterator(
        ubrk_open(UBRK_LINE, "", nullptr, 0, &status));
    ubrk_setText(iterator.get(), text.data(), static_cast<std::int32_t>(text.size()), &status);
    if (U_FAILURE(status)) throw std::runtime_error(std::string("no line breaking: ") + u_errorName(status));

    std::vector<LineBreak> breaks;
    // Begins with the boundary after the start, so place 0 is not reported.
    for (std::int32_t place = ubrk_next(iterator.get()); place != UBRK_DONE;
         place = ubrk_next(iterator.get())) {
        const std::int32_t rule = ubrk_getRuleStatus(iterator.get());
        breaks.push_back(
            {static_cast<std::size_t>(place), rule >= UBRK_LINE_HARD && rule < UBRK_LINE_HARD_LIMIT});
    }
    return breaks;
}
