/*
 * Checks that dates and fractions written the English way, month first and with a decimal point,
 * come out in each language's own form, and that other text is left alone.
 */
#include "text/forms.h"

#include <gtest/gtest.h>

namespace {

TEST(FormsTest, EachLanguageHasItsOwnDatesAndFractions) {
    struct Case {
        const char* locale;
        const char* date;
        const char* fraction;
    };
    const Case cases[] = {
        {"EN", "11/04/23", "5.0X"},        {"DE", "04.11.23", "5,0X"},        {"RU", "04.11.23", "5,0X"},
        {"FR", "04/11/23", "5,0X"},        {"ES", "04/11/23", "5,0X"},        {"IT", "04/11/23", "5,0X"},
        {"PT", "04/11/23", "5,0X"},        {"JA", "2023/11/04", "5.0X"},      {"KR", "2023. 11. 04.", "5.0X"},
        {"ZH-HANS", "2023/11/04", "5.0X"}, {"ZH-HANT", "2023/11/04", "5.0X"},
    };
    for (const auto& [locale, date, fraction] : cases) {
        EXPECT_EQ(writeDate("11/04/23  19:55:02", locale), std::string(date) + "  19:55:02") << locale;
        EXPECT_EQ(writeFraction("5.0X", locale), fraction) << locale;
    }
    // Not dates in the expected form: 20.12.25 already has German dots, and 20 can't be a month.
    for (const char* other : {"", "?", "today", "20.12.25  19:55:02", "20/12/25"})
        EXPECT_EQ(writeDate(other, "DE"), other);
}

}  // namespace
