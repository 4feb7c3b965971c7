#include "source/Game/Catalogue/Models/GIQuantifiedGameItemReference.h"

#include "protocol/item_references.h"
#include "source/Common/Util/StringUtils.h"

namespace Quib {

GIQuantifiedGameItemReference::GIQuantifiedGameItemReference(const Client::TQuantifiedGameItemReference& record)
    : ItemId(record.ItemIdentifier), Amount(record.ItemAmount), IgnoreQuantityCap(record.IgnoreQuantityCap) {}

std::string GIQuantifiedGameItemReference::ToString() const {
  return StringUtils::TryFormat("[GIQuantifiedGameItemReference: ItemId={0}, Amount={1}]", ItemId, Amount);
}

}  // namespace Quib
