// The whole game as it is meant to be played: how soon does somebody come how far, and does he ever get
// stuck?
//
// Here he plays the first evening. DAYS=30 test_journey goes on for so many days, and tells when he reached
// what.
#include <gmock/gmock.h>

#include <cstdlib>
#include <iostream>

#include "person.h"

TEST(Journey, BeginsWithAFullFactoryAndTheNextOneOpen) {
    Person person;
    person.play(90, "factory 2 open");
    EXPECT_THAT(person.diary.minutesTo("factory 1 full"), testing::AllOf(testing::Ge(5), testing::Le(25)));
    EXPECT_THAT(person.diary.minutesTo("factory 2 open"), testing::AllOf(testing::Ge(20), testing::Le(70)));
    EXPECT_THAT(person.complaints, testing::IsEmpty());

    const char* days = std::getenv("DAYS");
    if (!days) return;
    person.diary.tell(std::cout);
    for (int day = 1; day < std::atoi(days); ++day) {
        person.liveADay();
        person.diary.tell(std::cout);
    }
    EXPECT_THAT(person.complaints, testing::IsEmpty());
}
