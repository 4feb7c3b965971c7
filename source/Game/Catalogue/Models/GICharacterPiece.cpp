#include "source/Game/Catalogue/Models/GICharacterPiece.h"

#include "source/Common/Util/StringUtils.h"
#include "source/Game/Catalogue/ThriftEnumConversion.h"

namespace Quib {

EResourceQualifier GICharacterPiece::Qualifier() const {
  return ThriftEnumConversion::ToEResourceQualifier(Data().ResourceQualifier);
}

std::string GICharacterPiece::ToString() const {
  return StringUtils::TryFormat("[GICharacterPiece: CharacterId={0}, Qualifier={1}]\n{2}", CharacterId(), Qualifier(),
                                GIBaseItem::ToString());
}

}  // namespace Quib
