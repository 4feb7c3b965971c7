"""Reads the schema files. Supports only the part of Thrift's language that protocol/README.md describes."""
import re

TOKEN = re.compile(r'\s+|(?P<comment>//[^\n]*)|(?P<text>"[^"]*")|(?P<word>-?[\w.]+)|(?P<sign>[{}()<>\[\],;:=*])')
BASE_TYPES = {"bool", "i8", "i16", "i32", "i64", "double", "string", "binary"}


class SchemaError(Exception):
    def __init__(self, path, line, message):
        super().__init__(f"{path}:{line}: error: {message}")


class Type:
    """A base type, a container with its arguments, or the name of a definition, which `resolve` adds."""

    def __init__(self, name, arguments=(), line=0):
        self.name, self.arguments, self.line = name, arguments, line
        self.definition = None

    def each(self):
        yield self
        for argument in self.arguments:
            yield from argument.each()


class Definition:
    """An enum, a struct or a service."""

    def __init__(self, schema, kind, name, comment):
        self.schema, self.kind, self.name, self.comment = schema, kind, name, comment
        self.members, self.annotations = [], {}

    @property
    def scope(self):
        return self.annotations.get("scope", "")


class Member:
    """An enumerator, a field or an operation."""

    def __init__(self, name, comment="", id=0, type=None, default=None):
        self.name, self.comment, self.id, self.type, self.default = name, comment, id, type, default
        self.request, self.annotations = None, {}
        self.body = None  # the type of the request's body; None: the body is empty


class Schema:
    def __init__(self, name, path):
        self.name, self.path = name, path
        self.includes, self.definitions = {}, {}

    @property
    def enums(self):
        return [d for d in self.definitions.values() if d.kind == "enum"]

    @property
    def records(self):
        return [d for d in self.definitions.values() if d.kind == "struct"]

    @property
    def services(self):
        return [d for d in self.definitions.values() if d.kind == "service"]


class Parser:
    def __init__(self, schema, text):
        self.schema, self.tokens, self.at = schema, [], 0
        self.above, self.beside = {}, {}  # comments by line: alone on it, or after code
        place, line, code_line = 0, 1, 0
        while place < len(text):
            found = TOKEN.match(text, place)
            if not found:
                raise SchemaError(schema.path, line, f"unexpected {text[place]!r}")
            if found["comment"]:
                (self.beside if code_line == line else self.above)[line] = found["comment"][2:].strip()
            elif found.lastgroup:
                self.tokens.append((found[found.lastgroup], line))
                code_line = line
            line += found[0].count("\n")
            place = found.end()
        self.tokens.append(("", line))

    def fail(self, message):
        raise SchemaError(self.schema.path, self.tokens[self.at][1], message)

    def peek(self):
        return self.tokens[self.at][0]

    def take(self, wanted=None):
        token = self.peek()
        if wanted is not None and token != wanted:
            self.fail(f'expected "{wanted}", found "{token}"')
        self.at += 1
        return token

    def skip(self, token):
        if self.peek() == token:
            self.at += 1
            return True
        return False

    def comment(self):
        """Returns the comment above the next token, or else the one after it on the same line."""
        line = self.tokens[self.at][1]
        lines = []
        while line - 1 - len(lines) in self.above:
            lines.insert(0, self.above[line - 1 - len(lines)])
        return " ".join(lines) or self.beside.get(line, "")

    def annotations(self):
        result = {}
        if self.skip("("):
            while not self.skip(")"):
                key = self.take()
                self.take("=")
                result[key] = self.take().strip('"')
                self.skip(",")
        return result

    def type(self):
        line = self.tokens[self.at][1]
        name, arguments = self.take(), []
        if name in ("list", "set", "map"):
            self.take("<")
            arguments.append(self.type())
            if name == "map":
                self.take(",")
                arguments.append(self.type())
            self.take(">")
        return Type(name, arguments, line)

    def value(self):
        if self.skip("["):
            self.take("]")  # the only default that a container has
            return "[]"
        return self.take()

    def file(self):
        while self.peek():
            comment, kind = self.comment(), self.take()
            if kind == "namespace":
                self.take(), self.take()
            elif kind == "include":
                path = self.take().strip('"')
                self.schema.includes[path.removesuffix(".thrift")] = None
            elif kind in ("enum", "struct", "service"):
                self.definition(kind, comment)
            else:
                self.fail(f'unexpected "{kind}"')

    def definition(self, kind, comment):
        definition = Definition(self.schema, kind, self.take(), comment)
        if definition.name in self.schema.definitions:
            self.fail(f"{definition.name} is defined twice")
        self.schema.definitions[definition.name] = definition
        self.take("{")
        while not self.skip("}"):
            definition.members.append(getattr(self, "member_of_" + kind)(definition))
            self.skip(",") or self.skip(";")
        definition.annotations = self.annotations()

    def member_of_enum(self, enum):
        member = Member(comment=self.comment(), name=self.take())
        member.id = int(self.take()) if self.skip("=") else (enum.members[-1].id + 1 if enum.members else 0)
        return member

    def member_of_struct(self, struct):
        member = Member(comment=self.comment(), name="", id=int(self.take()))
        self.take(":")
        self.take("optional")
        member.type = self.type()
        member.name = self.take()
        member.default = self.value() if self.skip("=") else None
        member.annotations = self.annotations()
        if any(other.id == member.id for other in struct.members):
            self.fail(f"{struct.name} has two fields with the id {member.id}")
        return member

    def member_of_service(self, _):
        member = Member(comment=self.comment(), name="", type=self.type())
        member.name = self.take()
        self.take("(")
        if not self.skip(")"):
            self.take(), self.take(":")
            member.request = self.type()
            self.take()
            self.take(")")
        member.annotations = self.annotations()
        body = member.annotations.get("body")
        member.body = member.request if not body else None if body == "none" else Type(body, line=self.tokens[self.at][1])
        return member


def read_all(folder):
    """Returns the schemas below a folder by name ("account", "endpoints/player"), with all types resolved."""
    schemas = {}
    for path in sorted(folder.rglob("*.thrift")):
        name = path.relative_to(folder).with_suffix("").as_posix()
        schemas[name] = Schema(name, path)
        Parser(schemas[name], path.read_text(encoding="utf-8")).file()
    for schema in schemas.values():
        for include in schema.includes:
            if include not in schemas:
                raise SchemaError(schema.path, 1, f"there is no {include}.thrift")
            schema.includes[include] = schemas[include]
        for definition in schema.definitions.values():
            for member in definition.members:
                for type in filter(None, (member.type, member.request, member.body)):
                    for part in type.each():
                        resolve(schema, part)
    check_names(schemas)
    return schemas


def resolve(schema, type):
    if type.name in BASE_TYPES or type.arguments or type.name == "void":
        return
    place, _, name = type.name.rpartition(".")
    home = schema.includes.get(place) if place else schema
    if home is None or name not in home.definitions:
        raise SchemaError(schema.path, type.line, f"there is no type {type.name}")
    type.definition = home.definitions[name]


def check_names(schemas):
    """Checks that names are unique, since in C++ all definitions without a scope share one namespace."""
    known = {}
    for schema in schemas.values():
        for definition in schema.definitions.values():
            if definition.kind == "service":
                continue
            name = (definition.scope, definition.name)
            if name in known:
                other = known[name].path.name
                raise SchemaError(schema.path, 1, f"{definition.name} is also defined in {other}: one of them needs a scope")
            known[name] = schema
