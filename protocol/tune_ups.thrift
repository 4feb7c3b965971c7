// Turning the surplus pieces of characters of the highest quality into atoms.
namespace * quib.protocol.tune_ups

struct TGetAdvancedTuneUpsConfigResponse {
  2: optional i16 minEvolution
  3: optional list<string> atomMaterials  // one per region
  4: optional list<string> otherMaterials
  5: optional map<string, i16> atomMultipliersPerCharacterPiece  // number of atoms for one piece, by piece item
}
