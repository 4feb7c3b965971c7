"""Generates a C++ header and source for the enumerations and records of a schema."""

BASE_TYPES = {"bool": "bool", "i8": "int8_t", "i16": "int16_t", "i32": "int32_t", "i64": "int64_t", "double": "double",
              "string": "std::string", "binary": "std::vector<uint8_t>"}
CONTAINERS = {"list": "std::vector", "set": "SortedSet", "map": "SortedMap"}


def qualified(definition):
    return f"{definition.scope}::{definition.name}" if definition.scope else definition.name


def cpp_type(type, user):
    """Returns the C++ name of a type as used in `user`, a record or an endpoint."""
    if type.arguments:
        return f"{CONTAINERS[type.name]}<{', '.join(cpp_type(argument, user) for argument in type.arguments)}>"
    if not type.definition:
        return BASE_TYPES[type.name]
    name = qualified(type.definition)
    return f"Client::{name}" if user.scope and not type.definition.scope else name


def member_name(field):
    name = field.annotations.get("name", field.name)
    return name[0].upper() + name[1:]


def in_scope(definition, text):
    return f"namespace {definition.scope} {{\n{text}}}  // namespace {definition.scope}\n" if definition.scope else text


def with_comment(comment, text):
    return f"// {comment}\n{text}" if comment else text


def enum_header(enum):
    members = "".join(f"  {member.name} = {member.id}," + (f"  // {member.comment}" if member.comment else "") + "\n"
                      for member in enum.members)
    return in_scope(enum, with_comment(enum.comment, f"enum class {enum.name} : int32_t {{\n{members}}};\n"
                                       f"const Engine::EnumTable& TableOf({enum.name});\n"))


def enum_source(enum):
    members = ", ".join(f"{member.name} = {member.id}" for member in enum.members)
    return in_scope(enum, f"const Engine::EnumTable& TableOf({enum.name}) {{\n"
                    f'  static const Engine::EnumTable table("{enum.name}", "{members}");\n  return table;\n}}\n')


def is_received(field):
    """Returns True if the order of a map's entries matters."""
    return field.annotations.get("order") == "received"


def record_header(record):
    lines = []
    for field in record.members:
        is_nested = field.type.definition and field.type.definition.kind == "struct"
        holder = "Nested" if is_nested else "Field"
        type = cpp_type(field.type, record)
        if is_received(field):
            type = type.replace(CONTAINERS["map"], "ReceivedMap", 1)
        lines.append(f"  {holder}<{type}> {member_name(field)};"
                     + (f"  // {field.comment}" if field.comment else "") + "\n")
    return in_scope(record, with_comment(record.comment, f"struct {record.name} : TBase {{\n{''.join(lines)}"
                                         f"  RECORD_END({record.name})\n}};\n"))


def default_value(field):
    if field.default == "[]":
        return "{}"
    if field.type.definition:
        return f"{qualified(field.type.definition)}::{field.default.rpartition('.')[2]}"
    return field.default.replace("'", '"')


def record_source(record):
    defaults = "".join(f"\n  {member_name(field)} = {default_value(field)};" for field in record.members
                       if field.default is not None)
    body = f" {{{defaults}\n}}" if defaults else " = default;"
    fields = ""
    for field in sorted(record.members, key=lambda field: field.id):
        macro = "SECRET_FIELD" if field.annotations.get("secret") == "true" else "RECORD_FIELD"
        fields += f"\n  {macro}({record.name}, {field.id}, {member_name(field)})"
    return in_scope(record, f"{record.name}::{record.name}(){body}\nRECORD_TABLE({record.name},{fields})\n")


def header(schema):
    includes = "".join(f'#include "protocol/{include}.h"\n' for include in schema.includes)
    declared = "".join(in_scope(record, f"struct {record.name};\n") for record in schema.records)
    parts = [*map(enum_header, schema.enums), declared, *map(record_header, schema.records)]
    if any(is_received(field) for record in schema.records for field in record.members):
        includes = '#include "client/ReceivedMap.h"\n' + includes
    return (f"// Generated from protocol/{schema.name}.thrift.\n#pragma once\n\n"
            f'#include "client/Record.h"\n{includes}\nnamespace Quib::Client {{\n\n'
            + "\n".join(part for part in parts if part) + "\n}  // namespace Quib::Client\n")


def source(schema):
    parts = [*map(enum_source, schema.enums), *map(record_source, schema.records)]
    return (f"// Generated from protocol/{schema.name}.thrift.\n#include \"protocol/{schema.name}.h\"\n\n"
            f'#include "client/RecordTable.h"\n#include "engine/core/Type.h"\n\nnamespace Quib::Client {{\n\n'
            + "\n".join(parts) + "\n}  // namespace Quib::Client\n")
