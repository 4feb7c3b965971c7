#include "source/Game/Catalogue/Models/GIModel.h"

#include "source/Common/Util/StringUtils.h"
#include "source/Common/Util/TextHash.h"
#include "source/Common/Util/TextIn.h"

namespace Quib {

static const std::string _noText;

GIModel::GIModel() : _id(&_noText), _name(&_noText) {}

void GIModel::SetNames(const std::string& id, const std::string& name, const Texts* texts) {
  _id = &id;
  _name = &name;
  _texts = texts;
  _hashId = TextHash(id);
}

std::string GIModel::GetLocalizationKey(std::string_view keyType) const {
  return _texts ? TextIn(*_texts, keyType) : "";
}

std::string GIModel::ToString() const {
  return StringUtils::TryFormat("[GIModel: Name={0}, Id={1}, Type={2}]", Name(), Id(), Type());
}

std::string GIBaseItem::ToString() const {
  return StringUtils::TryFormat("[GIBaseItem: RequiredPlayerLevel={0}]\n{1}", _requiredPlayerLevel,
                                GIModel::ToString());
}

std::string GIBaseCappedItem::GetFormattedAmount(int32_t itemQuantity, std::string otherwise) const {
  if (_hideAmount) return "";
  return _quantityCap < 1 ? otherwise : std::to_string(itemQuantity) + "/" + std::to_string(_quantityCap);
}

}  // namespace Quib
