#include <gtest/gtest.h>

#include "base/Files.h"
#include "driver/ComponentList.h"

// When this fails: tools/drive --components > docs/components.md
TEST(ComponentsPageTest, SaysWhatTheCodeSays) {
    EXPECT_EQ(Files::Read("docs/components.md"), ListComponents());
}
