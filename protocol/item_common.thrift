// Types used by several kinds of items.
namespace * quib.protocol.item_common

enum TEItemRarityQualifier {
  COMMON = 0,
  UNCOMMON = 1,
  RARE = 2,
  EPIC = 3,
}
