#include "tests/app/samples/server/Tours/Holes.h"

#include "app/samples/server/EachRecord.h"
#include "protocol/game_models.h"
#include "tests/app/samples/server/Tours/OddContent.h"

namespace Quib {

using namespace Client;
using Samples::ForEachRecord;
using Samples::SampleServer;

// ---- The fields of a record

static std::string NameOf(const TBase& record, const FieldEntry& field, const std::string& kind = "field ") {
  return kind + record.Table().Name + "." + field.Name;
}

static void Clear(TBase& record, const FieldEntry& field) {
  char* bytes = reinterpret_cast<char*>(&record);
  char* value = bytes + field.Offset;
  bytes[field.FlagOffset] = false;
  if (field.Type == WireType::Record) {
    delete std::exchange(FieldAccess::Record(*reinterpret_cast<NestedBase*>(value)), nullptr);
  } else if (field.Type > WireType::Record) {
    field.Kind->Container->Make(value, 0);
  } else if (field.Type == WireType::Text && field.Kind->IsBytes) {
    reinterpret_cast<Engine::Bytes*>(value)->clear();
  } else if (field.Type == WireType::Text) {
    reinterpret_cast<std::string*>(value)->clear();
  }
}

void Holes::ForEachText(TBase& record, const std::function<void(const std::string&, std::string&)>& visit) {
  ForEachRecord(record, [&](TBase& part) {
    for (const FieldEntry& field : part.Table()) {
      if (field.Type != WireType::Text || field.Kind->IsBytes || !FieldAccess::IsSet(field, part)) continue;
      char* text = reinterpret_cast<char*>(&part) + field.Offset;
      visit(std::string(part.Table().Name) + "." + field.Name, *reinterpret_cast<std::string*>(text));
    }
  });
}

void Holes::ChangeList(const ContainerKind& kind, char* list, const std::function<void(Records&)>& change) {
  Records records;
  const auto [first, count] = kind.Elements(list);
  for (size_t i = 0; i < count; ++i) {
    const auto& record = *reinterpret_cast<const TBase*>(first + i * kind.Stride);
    records.emplace_back(record.Table().Copy(record));
  }
  change(records);
  char* place = kind.Make(list, records.size());
  for (const auto& record : records) {
    FieldAccess::Copy(record->Table(), *record, *reinterpret_cast<TBase*>(place));
    place += kind.Stride;
  }
}

static std::string NameOfMore(const TBase& record) { return std::string("more ") + record.Table().Name; }

// Fills the field with a meaningless value: 1, a text, a list with one entry, an empty record.
static void Invent(TBase& record, const FieldEntry& field) {
  char* bytes = reinterpret_cast<char*>(&record);
  char* value = bytes + field.Offset;
  if (field.Type == WireType::Double) {
    *reinterpret_cast<double*>(value) = 1;
  } else if (field.Type < WireType::Text) {
    *value = 1;  // the lowest byte
  } else if (field.Type == WireType::Text) {
    if (field.Kind->IsBytes) return;  // these are records themselves
    *reinterpret_cast<std::string*>(value) = "more";
  } else if (field.Type == WireType::Record) {
    FieldAccess::Record(*reinterpret_cast<NestedBase*>(value)) = field.Kind->Record->Make();
  } else {
    field.Kind->Container->Make(value, 1);
  }
  bytes[field.FlagOffset] = true;
}
static void AddMore(TBase& response, const std::string& name) {
  std::vector<TBase*> records;  // a record may hold its own kind, so they are filled later
  ForEachRecord(response, [&](TBase& record) {
    if (NameOfMore(record) == name) records.push_back(&record);
  });
  for (TBase* record : records) {
    for (const FieldEntry& field : record->Table()) {
      if (!FieldAccess::IsSet(field, *record)) Invent(*record, field);
    }
  }
}

// ---- The catalogue: its lists of entries with ids

static bool IsCatalogue(const TBase& response) {
  return &response.Table() == &TListModelsResponse::Own || &response.Table() == &TListFixedCampaignModelsResponse::Own;
}
static const FieldEntry* IdIn(const FieldEntry& list) {
  if (list.Type != WireType::List || list.Kind->Container->Element.Type != WireType::Record) return nullptr;
  const RecordTable& element = *list.Kind->Container->Element.Record;
  const auto id = std::ranges::find_if(element, [](const FieldEntry& field) {
    return field.Name == std::string_view("Id") && field.Type == WireType::Text;
  });
  return id == element.end() ? nullptr : id;
}
static std::string NameOf(const TBase& entry, const FieldEntry* id) {
  return std::string("entry ") + entry.Table().Name + " " +
         *reinterpret_cast<const std::string*>(FieldAccess::At(entry, id->Offset));
}

// Calls `visit` with the name of each entry in the catalogue's lists. `visit` returns whether it has removed the entry.
template <class F>
static void ForEachEntry(TBase& record, const F& visit) {
  for (const FieldEntry& list : record.Table()) {
    const FieldEntry* id = IdIn(list);
    if (!id) continue;
    const ContainerKind& held = *list.Kind->Container;
    const auto [first, count] = held.Elements(FieldAccess::At(record, list.Offset));
    for (size_t i = 0; i < count; ++i) {
      const auto& entry = *reinterpret_cast<const TBase*>(first + i * held.Stride);
      if (visit(NameOf(entry, id), list, i)) return;
    }
  }
}

static void Remove(TBase& record, const FieldEntry& list, size_t place) {
  Holes::ChangeList(*list.Kind->Container, reinterpret_cast<char*>(&record) + list.Offset,
                    [place](Holes::Records& entries) { entries.erase(entries.begin() + long(place)); });
}

// ---- Removing and adding data

static const std::string _anyVersion = "VERSION";  // stands for the content's version, which changes with each file
static std::string Exchanged(std::string path, const std::string& old, const std::string& other) {
  const size_t place = path.find(old);
  return place == std::string::npos ? path : path.replace(place, old.size(), other);
}

static void LeaveOutEntry(TBase& response, const std::string& hole) {
  if (!IsCatalogue(response)) return;
  ForEachRecord(response, [&](TBase& record) {
    ForEachEntry(record, [&](const std::string& name, const FieldEntry& list, size_t place) {
      if (name != hole) return false;
      Remove(record, list, place);
      return true;
    });
  });
}
static void ChangeField(TBase& response, const std::string& hole, void (*change)(TBase&, const FieldEntry&)) {
  const size_t start = hole.find(' ') + 1, point = hole.find('.');
  const std::string type = hole.substr(start, point - start), name = hole.substr(point + 1);
  ForEachRecord(response, [&](TBase& record) {
    if (record.Table().Name != type) return;
    for (const FieldEntry& field : record.Table()) {
      if (field.Name == name) change(record, field);
    }
  });
}

// True for an enumeration, and for a map or list that contains one.
static bool HasNames(const FieldEntry& field) {
  const ContainerKind* held = field.Kind->Container;
  return field.Kind->Names || (held && (held->Key.Names || held->Element.Names));
}
// Replaces the enumerator by an unknown number; in a map or list, the last one.
static void SayUnknown(TBase& record, const FieldEntry& field) {
  char* value = reinterpret_cast<char*>(&record) + field.Offset;
  if (!FieldAccess::IsSet(field, record)) return;
  if (field.Type > WireType::Record) {
    const ContainerKind& held = *field.Kind->Container;
    const auto [first, count] = held.Elements(value);
    if (count == 0) return;
    value = const_cast<char*>(first) + (count - 1) * held.Stride + (held.Key.Names ? 0 : held.ElementOffset);
  }
  *reinterpret_cast<int32_t*>(value) = 99;
}

void Holes::Make(SampleServer& server, const std::vector<std::string>& holes) {
  for (const std::string& hole : holes) {
    if (!hole.starts_with("bundle ")) continue;
    server.Content().Serve(Exchanged(hole.substr(7), _anyVersion, Samples::ContentVersion()),
                           LoopbackServer::Page{"", 404});
  }
  server.AlterResponses([holes](TBase& response) {
    for (const std::string& hole : holes) {
      if (hole.starts_with("entry ")) LeaveOutEntry(response, hole);
      if (hole.starts_with("field ")) ChangeField(response, hole, &Clear);
      if (hole.starts_with("odd ")) ChangeField(response, hole, &SayUnknown);
      if (hole.starts_with("more ")) AddMore(response, hole);
      OddContent::Change(response, hole);
    }
  });
}

void Holes::Fill(SampleServer& server) {
  server.AlterResponses({});
  Samples::PublishContent(server.Content());
}

static std::set<std::string> _received;  // written while the server is locked
static OddContent _content;
static size_t _requestsBefore = 0;

void Holes::Listen(SampleServer& server) {
  _received.clear();
  _requestsBefore = server.RequestedPaths().size();
  server.AlterResponses([](TBase& response) {
    _content.Receive(response);
    ForEachRecord(response, [&](TBase& record) {
      for (const FieldEntry& field : record.Table()) {
        const bool isSet = FieldAccess::IsSet(field, record);
        _received.insert(isSet ? NameOf(record, field) : NameOfMore(record));
        if (isSet && HasNames(field)) _received.insert(NameOf(record, field, "odd "));
      }
      if (!IsCatalogue(response)) return;
      ForEachEntry(record, [](const std::string& name, const FieldEntry&, size_t) {
        _received.insert(name);
        return false;
      });
    });
  });
}

std::set<std::string> Holes::Received(SampleServer& server) {
  server.AlterResponses({});
  const auto paths = server.RequestedPaths();
  for (size_t i = _requestsBefore; i < paths.size(); ++i) {
    const bool isBundle = paths[i].starts_with("/bundles/") || paths[i].starts_with("/static-content/");
    if (isBundle) _received.insert("bundle " + Exchanged(paths[i], Samples::ContentVersion(), _anyVersion));
  }
  _received.merge(_content.Possible());
  return _received;
}

}  // namespace Quib
