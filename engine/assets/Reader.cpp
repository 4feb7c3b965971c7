#include "engine/assets/Reader.h"

#include <algorithm>

#include "engine/assets/Scenes.h"
#include "engine/core/AuthoredFile.h"
#include "engine/core/Error.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"

namespace Engine {

namespace {

// Returns the class named at the start of authored data, or "".
std::string_view NamedType(std::string_view text) {
  auto skip = [&text](std::string_view expected) {
    size_t start = text.find_first_not_of(" \t\r\n");
    if (start == std::string_view::npos || !text.substr(start).starts_with(expected)) return false;
    text.remove_prefix(start + expected.size());
    return true;
  };
  skip("\xEF\xBB\xBF");
  if (!skip("{") || !skip("\"type\"") || !skip(":") || !skip("\"")) return {};
  return text.substr(0, text.find('"'));
}

const Type* AssetType(std::string_view name) {
  const Type* type = Type::Find(name);
  return type && type->IsA(DataAsset::OwnType) ? type : nullptr;
}

// Reads one file: creates all objects and components first, then fills their fields.
struct FileReader : ReferenceReader, AuthoredFile {
  FileReader(std::string path, AssetStore* store) : _path(std::move(path)), _store(store), _outer(Current) {
    Current = this;
  }
  ~FileReader() override { Current = _outer; }

  Owned<SceneObject> Build(const Any& data) {
    Owned<SceneObject> object;
    if (data.Has("copy")) {
      std::string original = data["copy"].ToText();
      if (Object* found = AssetSearch::Find(original, WantedAsset::Of<SceneObject>(), _store)) {
        object = World::CopyOf(dynamic_cast<SceneObject&>(*found));
      } else {
        Warn("the template " + original + " was not found");
      }
    }
    if (!object) object = MakeOwned<SceneObject>();
    Write(data, *object, data.Has("copy"));
    return object;
  }

  // In a copied template, a direct child that exists is found by name and modified, and so are its own children.
  void Write(const Any& data, SceneObject& object, bool isCopy) {
    const ValueMap* members = data.As<ValueMap>();
    if (!members) {
      Warn("an object has to be a list of members");
      return;
    }
    if (data.Has("name")) object.Name = data["name"].ToText();
    for (const auto& [name, value] : *members) {
      if (name.empty() || (name[0] >= 'A' && name[0] <= 'Z')) {
        if (value.Is<ValueList>()) {
          for (size_t i = 0; i < value.Count(); ++i) AddComponent(object, name, value[i]);
        } else {
          AddComponent(object, name, value);
        }
      }
    }
    _fills.push_back([this, data, &object] { FillObject(data, object); });
    std::vector<SceneObject*> existing;  // created by the template
    if (isCopy) existing = object.Children();
    for (size_t i = 0; i < data["children"].Count(); ++i) {
      Any child = data["children"][i];
      const auto found = std::ranges::find(existing, child["name"].ToText(), &SceneObject::Name);
      if (found != existing.end()) {
        Write(child, **found, true);
      } else {
        World::AddTree(Build(child), object);
      }
    }
  }

  void AddComponent(SceneObject& object, const std::string& name, const Any& data) {
    const Type* type = FindType(name);
    if (!type || !type->IsA(Component::OwnType)) {
      Warn(object.Name + " has an unknown component, " + name);
      return;
    }
    // Modifies a component that a copied template or a companion component has already created.
    Component* component = nullptr;
    for (Component* present : object.Components()) {
      if (present->GetType().Kind() == type->Kind() && !std::ranges::count(_written, present)) component = present;
    }
    if (!component) {
      try {
        component = &World::AddComponent(object, Owned<Component>(static_cast<Component*>(type->Make().release())));
      } catch (const Error& error) {
        Warn(object.Name + "." + name + ": " + error.what());
        return;
      }
    }
    _written.push_back(component);
    if (data.Has("enabled")) component->SetEnabled(data["enabled"].ToBool(true));
    _fills.push_back([this, data, component, name, &object] {
      FillFields(component->GetType(), static_cast<Object*>(component), data, object.Name + "." + name, {"enabled"});
    });
  }

  void FillObject(const Any& data, SceneObject& object) {
    for (const auto& [name, value] : *data.As<ValueMap>()) {
      try {
        if (name == "tag") {
          object.Tag = value.ToText();
        } else if (name == "layer") {
          object.Layer = value.Is<std::string>() ? Scenes::Layer(value.ToText()) : int32_t(value.ToInt());
        } else if (name == "active") {
          object.SetActive(value.ToBool(true));
        } else if (name == "at") {
          object.SetLocalPosition(FromAny<Vector3>(value));
        } else if (name == "turn") {
          object.SetLocalAngles(FromAny<Vector3>(value));
        } else if (name == "scale") {
          object.SetLocalScale(FromAny<Vector3>(value));
        } else if (name != "name" && name != "copy" && name != "children" && name != "type" &&
                   !(name[0] >= 'A' && name[0] <= 'Z')) {
          Warn(object.Name + "." + name + " is unknown");
        }
      } catch (const Error& error) { Warn(object.Name + "." + name + ": " + error.what()); }
    }
  }

  void FillFields(const Type& type, void* owner, const Any& data, const std::string& place,
                  std::initializer_list<std::string_view> others) {
    const ValueMap* members = data.As<ValueMap>();
    if (!members) {
      if (!data.IsNone()) Warn(place + " isn't a list of members");
      return;
    }
    for (const auto& [name, value] : *members) {
      if (std::ranges::count(others, name)) continue;
      const Field* field = type.FindField(name);
      if (!field) {
        Warn(place + "." + name + " is unknown");
        continue;
      }
      _place = place + "." + name;
      const AuthoredFile* outer = std::exchange(AuthoredFile::Reader, this);
      Finally end([outer] { AuthoredFile::Reader = outer; });
      try {
        field->Set(owner, value);
      } catch (const std::exception& error) { Warn(_place + ": " + error.what()); }
    }
    try {
      type.CallHandleLoaded(owner);
    } catch (const std::exception& error) { Warn(place + ": " + error.what()); }
  }

  void Finish() {
    for (size_t i = 0; i < _fills.size(); ++i)
      _fills[i]();  // by index, since a field may contain an inline template that adds fills
    _fills.clear();
  }

  // ---- References

  Object* Find(const Any& data, std::type_index wanted, bool (*fits)(Object&)) override {
    WantedAsset pick{wanted, [fits](Object& candidate) -> Object* {
                       if (fits(candidate)) return &candidate;
                       auto* object = dynamic_cast<SceneObject*>(&candidate);
                       if (!object) return nullptr;
                       for (Component* component : object->Components()) {
                         if (fits(*component)) return component;
                       }
                       return nullptr;
                     }};
    if (data.Is<ValueMap>()) return ReadInline(data, wanted, pick);
    std::string text = data.ToText();
    if (text.empty()) return nullptr;
    if (text[0] == '#') return FindHere(std::string_view(text).substr(1), pick);
    Object* found = AssetSearch::Find(text, pick, _store);
    if (!found) {
      const bool isOther = AssetSearch::Find(text, WantedAsset::Of<Object>(), _store) != nullptr;
      Warn(_place + ": " + text + (isOther ? " isn't of the type " + TypeName(wanted) : " was not found"));
    }
    return found;
  }

  // Accepts "Shop", "Shop/Buy" if two objects share a name, or "Shop:PageViewModel".
  Object* FindHere(std::string_view name, const WantedAsset& wanted) {
    size_t colon = name.find(':');
    std::string_view path = name.substr(0, colon);
    std::vector<SceneObject*> matches;
    for (SceneObject* root : _roots) Match(*root, path, matches);
    if (matches.size() != 1) {
      Warn(_place + ": " + (matches.empty() ? "no object is" : "several objects are") + " called " + std::string(path));
      return nullptr;
    }
    Object* target = matches[0];
    if (colon != std::string_view::npos) {
      const Type* type = FindType(name.substr(colon + 1));
      Ref<Component> component = type ? matches[0]->Find(*type) : nullptr;
      target = component.Get();
    }
    Object* found = target ? wanted.Pick(*target) : nullptr;
    if (!found) Warn(_place + ": " + std::string(name) + " has no " + TypeName(wanted.Kind));
    return found;
  }
  static void Match(SceneObject& object, std::string_view path, std::vector<SceneObject*>& matches) {
    const SceneObject* at = &object;
    std::string_view rest = path;
    while (true) {
      size_t slash = rest.rfind('/');
      if (!at || at->Name != rest.substr(slash == std::string_view::npos ? 0 : slash + 1)) break;
      if (slash == std::string_view::npos) {
        matches.push_back(&object);
        break;
      }
      rest = rest.substr(0, slash);
      at = at->Parent().Get();
    }
    for (SceneObject* child : object.Children()) Match(*child, path, matches);
  }

  Object* ReadInline(const Any& data, std::type_index wanted, const WantedAsset& pick) {
    std::string name = data["type"].ToText();
    if (name == "Template") {
      Owned<SceneObject> root = Build(data);
      _roots.push_back(root.get());
      if (!InnerTemplates) return pick.Pick(AdoptAsset(std::move(root)));
      InnerTemplates->push_back(std::move(root));
      return pick.Pick(*InnerTemplates->back());
    }
    const Type* type = name.empty() ? Type::Find(wanted) : AssetType(name);
    if (!type || !type->IsA(DataAsset::OwnType)) {
      Warn(_place + ": " + (name.empty() ? TypeName(wanted) : name) + " isn't an asset class");
      return nullptr;
    }
    auto& asset = static_cast<DataAsset&>(AdoptAsset(Owned<Object>(type->Make().release())));
    asset.Path = _path;
    std::string place = std::exchange(_place, "");
    FillFields(*type, static_cast<Object*>(&asset), data, place, {"type"});
    _place = place;
    return pick.Pick(asset);
  }

  const Type* FindType(std::string_view name) {
    try {
      return Type::Find(name);
    } catch (const Error& error) {
      Warn(error.what());
      return nullptr;
    }
  }

  void HandleUnknown(const std::string& member) const override {
    Warn(_place + ": a member " + member + " is unknown");
  }
  std::optional<Color> FindColor(const std::string& name) const override { return Scenes::FindColor(name); }
  void Warn(const std::string& what) const { Log::Warning(_path + ": " + what); }

  std::vector<SceneObject*> _roots;
  std::vector<Owned<Object>>* InnerTemplates = nullptr;

 private:
  std::string _path;
  AssetStore* _store;
  ReferenceReader* _outer;
  std::string _place;  // the field being read, for warnings
  std::vector<std::function<void()>> _fills;
  std::vector<Component*> _written;
};

}  // namespace

bool AssetReader::IsScene(std::string_view text) { return NamedType(text) == "Scene"; }

bool AssetReader::IsAuthored(std::string_view text) {
  std::string_view name = NamedType(text);
  return !name.empty() && (name == "Template" || AssetType(name));
}

void AssetReader::Read(std::string_view json, const std::string& path, AssetStore* store, Owned<Object>& made,
                       std::vector<Owned<Object>>* inner) {
  Any data = Json::Parse(json);
  std::string name = data["type"].ToText();
  FileReader reader(path, store);
  reader.InnerTemplates = inner;
  if (name == "Template") {
    Owned<SceneObject> object = reader.Build(data);
    reader._roots = {object.get()};
    made = std::move(object);
    reader.Finish();
    return;
  }
  const Type* type = AssetType(name);
  if (!type) throw FormatError(name + " isn't an asset class.", name);
  auto* asset = static_cast<DataAsset*>(type->Make().release());
  made = Owned<Object>(asset);
  asset->Path = path;
  size_t start = path.rfind('/') + 1;
  asset->Name = path.substr(start, path.rfind('.') - start);
  reader.FillFields(*type, static_cast<Object*>(asset), data, name, {"type"});
  reader.Finish();
}

std::vector<Owned<SceneObject>> AssetReader::ReadScene(std::string_view json, const std::string& path,
                                                       AssetStore* store) {
  Any data = Json::Parse(json);
  FileReader reader(path, store);
  for (const auto& [name, value] : *data.As<ValueMap>()) {
    if (name != "type" && name != "objects") reader.Warn("a scene's " + name + " is unknown");
  }
  std::vector<Owned<SceneObject>> objects;
  for (size_t i = 0; i < data["objects"].Count(); ++i) {
    objects.push_back(reader.Build(data["objects"][i]));
    reader._roots.push_back(objects.back().get());
  }
  reader.Finish();
  return objects;
}

}  // namespace Engine
