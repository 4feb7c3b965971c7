#include "source/Game/Catalogue/PersistentDataCache.h"

#include <map>
#include <mutex>

#include "client/RecordTable.h"
#include "client/ThriftConvert.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"

namespace Quib {

using Client::FieldEntry;
using Client::RecordTable;
using Client::ValueKind;
using Client::WireFormat;
using Client::WireType;
using Engine::Files;

PersistentDataCache::PersistentDataCache(const RecordTable& table, const std::string& fileName,
                                         const std::string& versionFileName)
    : _table(table),
      _dataPath(Engine::Device().DataFolder + "/" + fileName),
      _compressedDataPath(_dataPath + ".gz"),
      _dataVersionPath(versionFileName.empty() ? "" : Engine::Device().DataFolder + "/" + versionFileName + ".data"),
      _checkPath(_dataPath + ".check") {}

// ---- Saving
// The version's file is written last and deleted first, so it exists only together with complete data.

// Each call to save or delete cancels the earlier ones for that file, in whatever order the workers run them.
struct Turns {
  std::mutex Versions;  // held while a version's file is written or deleted
  std::mutex Writing;
  std::map<std::string, int32_t> Newest;  // by path
};
static Turns _turns;

void PersistentDataCache::DeleteCache() const {
  std::lock_guard lock(_turns.Versions);
  ++_turns.Newest[_dataPath];
  if (!_dataVersionPath.empty()) Files::Delete(_dataVersionPath);
  Files::Delete(_dataPath);
}

void PersistentDataCache::SaveDataAsync(Record record, const std::string& version) const {
  DeleteCache();
  Engine::RunInBackground([self = *this, record = std::move(record), version, turn = _turns.Newest[_dataPath]] {
    self.Save(*record, version, turn);
    return true;
  });
}

// The ids and types of a record's fields, and of those in all records that it refers to.
struct RecordShape {
  std::string Text;
  std::vector<const RecordTable*> Records;  // each once, as some refer to themselves

  explicit RecordShape(const RecordTable& table) : Records{&table} {
    for (size_t i = 0; i < Records.size(); ++i) {
      for (const FieldEntry& field : *Records[i]) {
        Text += "," + std::to_string(field.Id);
        Add(*field.Kind);
      }
      Text += ";";
    }
  }
  void Add(const ValueKind& kind) {
    Text += " " + std::to_string(int32_t(kind.Type));
    if (kind.Type == WireType::Record) {
      const auto known = std::ranges::find(Records, kind.Record);
      Text += ":" + std::to_string(known - Records.begin());
      if (known == Records.end()) Records.push_back(kind.Record);
    } else if (kind.Container) {
      Add(kind.Container->Key);
      Add(kind.Container->Element);
    }
  }
};

static std::string HashOf(std::string_view text) { return std::to_string(std::hash<std::string_view>()(text)); }
static std::string CheckOf(const Engine::Bytes& data) {
  return HashOf({reinterpret_cast<const char*>(data.data()), data.size()});
}
static std::string ShapeOf(const RecordTable& table) { return " " + HashOf(RecordShape(table).Text); }

void PersistentDataCache::Save(const Client::TBase& record, const std::string& version, int32_t turn) const {
  std::lock_guard writing(_turns.Writing);
  const Engine::Bytes data = Client::ThriftConvert::SerializeObject(record, WireFormat::Binary);
  auto isNewest = [&] { return _turns.Newest[_dataPath] == turn; };
  {
    std::lock_guard lock(_turns.Versions);
    if (!isNewest()) return;
  }
  Files::Write(_dataPath, data);
  Files::Write(_checkPath, CheckOf(data) + ShapeOf(_table));
  std::lock_guard lock(_turns.Versions);
  if (isNewest() && !_dataVersionPath.empty()) Files::Write(_dataVersionPath, version);
}

// ---- Loading

bool PersistentDataCache::HasCache() const { return Files::Exists(_dataPath); }

std::string PersistentDataCache::GetCachedVersion() const {
  return Files::Exists(_dataVersionPath) ? Files::ReadText(_dataVersionPath) : "";
}

Engine::Operation<PersistentDataCache::Record> PersistentDataCache::LoadDataAsync() const {
  auto loaded = Engine::RunInBackground([self = *this] { return self.Load(); });
  loaded.WhenDone([self = *this](const Record& record) {
    if (!record) self.DeleteCache();
  });
  return loaded;
}

PersistentDataCache::Record PersistentDataCache::Load() const {
  Engine::Bytes data;
  if (Files::Exists(_dataPath)) {
    Files::Delete(_compressedDataPath);
    data = Files::ReadBytes(_dataPath);
    const std::string present = CheckOf(data), shape = ShapeOf(_table);
    // Files that came with the game or were saved by a much older version have no checksum.
    const std::string saved = Files::Exists(_checkPath) ? Files::ReadText(_checkPath) : present + shape;
    if (!saved.ends_with(shape)) return nullptr;  // that version of the game has left out the fields it didn't know
    if (saved != present + shape) throw Engine::FormatError(_dataPath + " was changed.");
  } else {
    data = Engine::Gunzip(Files::ReadBytes(_compressedDataPath));
  }
  std::shared_ptr<Client::TBase> record(_table.Make());
  Client::ThriftConvert::Read(data, *record, WireFormat::Binary);
  return record;
}

}  // namespace Quib
