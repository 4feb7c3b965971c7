#include "source/Game/Catalogue/ThriftEnumConversion.h"

#include <gtest/gtest.h>

#include "source/Game/Device/ELocalNotificationCategory.h"

namespace Quib {

// The results for an enumeration's numbers, from -1 on.
template <class Wire, class E>
static std::string Row(E (*convert)(Wire), int32_t count) {
  std::string row;
  for (int32_t value = -1; value <= count; ++value) row += std::to_string(int32_t(convert(Wire(value)))) + " ";
  return row;
}

TEST(ThriftEnumConversionTest, EnumValuesAreConvertedAndUnknownOnesAreNone) {
  using Own = ThriftEnumConversion;
  EXPECT_EQ(Row(&Own::ToECharacterRarity, 4), "0 0 3 1 2 0 ");
  EXPECT_EQ(Row(&Own::ToEResourceQualifier, 4), "0 0 1 2 3 0 ");
  EXPECT_EQ(Row(&Own::ToCurrencyBehaviour, 5), "4 0 1 2 3 4 4 ");  // nothing becomes gold
  EXPECT_EQ(Row(&Own::ToEArenaLiveOpsEventState, 5), "0 1 1 2 3 4 0 ");
  EXPECT_EQ(Row(&Own::ToELiveOpsEventState, 5), "0 0 1 2 3 4 0 ");
  EXPECT_EQ(Row(&Own::ToELocalNotificationCategory, 14), "0 0 1 2 3 4 5 0 0 6 7 8 9 10 11 0 ");
  EXPECT_EQ(Row(&Own::ToEStoreIdentifier, 25), "0 1 2 3 4 5 1 8 7 10 11 12 13 14 15 16 17 18 19 6 20 9 21 22 23 24 0 ");
  EXPECT_EQ(Row(&Own::ToEAssetType, 44),
            "0 1 2 3 8 4 5 6 9 10 7 11 12 13 14 15 16 17 18 19 20 22 21 0 0 23 24 0 0 0 0 0 0 0 0 0 0 25 26 27 28 29 "
            "30 31 32 0 ");
}

}  // namespace Quib
