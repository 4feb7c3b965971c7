/*
 * Builds the records of bundles, compares them and writes them as text. The constructors for
 * shipped and for listed bundles both pass name and check sums to the shortest constructor; the
 * one for listed bundles then derives status and priority from the labels. Both record types write
 * their text through Line, so the fields have the same order.
 */
#include "source/Common/Assets/BundleEntry.h"

#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "source/Common/Assets/AssetBundlePaths.h"

namespace Quib {

DESCRIBE(AssetFileSystemEntry, void, BundleName, IntegrityCheck, CRC, Hash);
DESCRIBE(AssetFileSystemEntryListContainer, void, List);
DESCRIBE(BundleEntry, void, LocalPath, Type, Status, Priority, Size, IntegrityCheck, CRC, Hash, ContainsBlocker);

// The name "ui/atlas" with the check sums 7 and 9 and the hash "ab" gives "ui/atlas|7|9|ab".
static std::string Line(const std::string& name, uint32_t integrityCheck, uint32_t crc, const std::string& hash) {
  return name + "|" + std::to_string(integrityCheck) + "|" + std::to_string(crc) + "|" + hash;
}

std::string AssetFileSystemEntry::ToString() const { return Line(BundleName, IntegrityCheck, CRC, Hash); }
bool AssetFileSystemEntry::operator==(const AssetFileSystemEntry& other) const {
  return Engine::CompareText(BundleName, other.BundleName, true) == 0 && IntegrityCheck == other.IntegrityCheck &&
         CRC == other.CRC && Hash == other.Hash;
}

BundleEntry::BundleEntry(std::string localPath, uint32_t integrityCheck, uint32_t crc, std::string hash)
    : LocalPath(std::move(localPath)), IntegrityCheck(integrityCheck), CRC(crc), Hash(std::move(hash)) {}

BundleEntry::BundleEntry(const AssetFileSystemEntry& entry)
    : BundleEntry(entry.BundleName, entry.IntegrityCheck, entry.CRC, entry.Hash) {}

BundleEntry::BundleEntry(std::string localPath, bool isMainBundle, Types bundleType,
                         const std::vector<std::string>& labels, int64_t size, uint32_t integrityCheck, uint32_t crc,
                         std::string hash)
    : BundleEntry(std::move(localPath), integrityCheck, crc, std::move(hash)) {
  Type = bundleType;
  Size = int32_t(size);
  // The label "InitialContent" wins over other status labels, wherever it stands in the list.
  // Without any labels, a bundle that isn't the main one gets OptionalContent and Medium, not the
  // lower defaults of the fields.
  bool isInitial = isMainBundle || std::find(labels.begin(), labels.end(), "InitialContent") != labels.end();
  Status = isInitial ? Statuses::InitialContent : GetEnumFlag(labels, Statuses::OptionalContent);
  Priority = isMainBundle ? Priorities::MainBundle : GetEnumFlag(labels, Priorities::Medium);
}

bool BundleEntry::HasSafeName() const {
  try {
    // DownloadPath throws for a name that leads out of the folder, which counts as a no here. The
    // characters are those that separate fields and lines in the list.
    return !DownloadPath().empty() && LocalPath.find_first_of("|\r\n") == std::string::npos;
  } catch (const Engine::ArgumentError&) { return false; }
}

std::string BundleEntry::DownloadPath() const {
  return Engine::Files::Inside(AssetBundlePaths::AssetBundlesDownloadPath(), LocalPath);
}

std::string BundleEntry::ToString() const { return Line(LocalPath, IntegrityCheck, CRC, Hash); }
std::string BundleEntry::ToDebugString() const {
  // Line gets an empty name, so its result begins with the "|" that has to follow the priority.
  return Engine::EnumName(Type) + "|" + LocalPath + "|" + Engine::EnumName(Status) + "|" + Engine::EnumName(Priority) +
         Line("", IntegrityCheck, CRC, Hash);
}
bool BundleEntry::operator==(const BundleEntry& other) const {
  // Letter case counts here, unlike in AssetFileSystemEntry, and Hash is not compared.
  return LocalPath == other.LocalPath && IntegrityCheck == other.IntegrityCheck && CRC == other.CRC;
}

}  // namespace Quib
