"""Generates a request class for each operation of a service."""
from records import cpp_type, qualified

REQUEST = "std::shared_ptr<const {}> request"
HANDLERS = ["ResponseHandler callback", "ErrorHandler errorCallback"]
PARSED = "ParsedServiceResponseHandler parsedServiceResponseCallback"


class Endpoint:
    def __init__(self, schema, operation):
        self.scope = ""
        self.name, self.comment, self.notes = operation.name, operation.comment, operation.annotations
        self.response = "TBase" if operation.type.name == "void" else cpp_type(operation.type, self)
        self.request = cpp_type(operation.request, self) if operation.request else "TBase"
        self.records = [type.definition for type in (operation.type, operation.request) if type and type.definition]
        base = "DataRequest" if self.notes.get("token") == "false" else "AuthenticatedDataRequest"
        self.base = f"{base}<{self.request}, {self.response}>"
        self.is_own = self.notes["forms"] == "own"
        if not self.is_own:
            self.constructors = [constructor for form in self.notes["forms"].split() for constructor in self.form(form)]

    def form(self, form):
        """Yields, for each constructor of a form, its parameters and the arguments for the base class."""
        request = REQUEST.format(self.request)
        sent, lead = ("std::move(request)", [request]) if form[0] == "R" else ("nullptr", [])
        handlers = "std::move(errorCallback), std::move(callback)"
        if form == "R3":
            yield lead + HANDLERS, f"{sent}, {handlers}, {{}}"
        else:
            yield (lead + HANDLERS + [PARSED + (" = {}" if form in ("R", "RC", "N") else "")],
                   f"{sent}, {handlers}, std::move(parsedServiceResponseCallback)")
        if form == "RC":
            yield (lead + [PARSED, HANDLERS[1], "Engine::Any context"],
                   f"{sent}, std::move(errorCallback), {{}}, std::move(parsedServiceResponseCallback), "
                   "std::move(context)")

    def header(self):
        constructors = "".join(f"  {self.name}({', '.join(parameters)});\n" for parameters, _ in self.constructors)
        comment = f"// {self.comment}\n" if self.comment else ""
        return (f"// {self.notes['method']} {self.notes['path']}\n{comment}class {self.name} : public {self.base} {{\n"
                f" public:\n{constructors}  ~{self.name}() override;\n}};\n")

    def source(self):
        base = f'{self.base.partition("<")[0]}("{self.notes["method"]}", "{self.notes["path"]}"'
        text = "".join(f"{self.name}::{self.name}({', '.join(parameters).replace(' = {}', '')})\n"
                       f"    : {base}, {passed}) {{}}\n" for parameters, passed in self.constructors)
        return f"{text}{self.name}::~{self.name}() = default;\n"


def endpoints(schema):
    return [Endpoint(schema, operation) for service in schema.services for operation in service.members]


def header(schema):
    """Only declares the records: code that sends a request includes those that it needs."""
    all = endpoints(schema)
    used = {record.name: record for endpoint in all if not endpoint.is_own for record in endpoint.records}
    declared = "".join(f"struct {record.name};  // protocol/{record.schema.name}.h\n" if not record.scope else
                       f"namespace {record.scope} {{ struct {record.name}; }}  // protocol/{record.schema.name}.h\n"
                       for _, record in sorted(used.items()))
    own = "".join(f'#include "client/{endpoint.name}.h"\n' for endpoint in all if endpoint.is_own)
    classes = "\n".join(endpoint.header() for endpoint in all if not endpoint.is_own)
    return (f"// Generated from protocol/{schema.name}.thrift.\n#pragma once\n\n#include \"client/Request.h\"\n{own}\n"
            f"namespace Quib::Client {{\n\n{declared}\n{classes}\n}}  // namespace Quib::Client\n")


def source(schema):
    includes = "".join(f'#include "protocol/{include}.h"\n' for include in schema.includes)
    return (f"// Generated from protocol/{schema.name}.thrift.\n#include \"protocol/{schema.name}.h\"\n\n{includes}\n"
            f"namespace Quib::Client {{\n\n"
            + "\n".join(endpoint.source() for endpoint in endpoints(schema) if not endpoint.is_own)
            + "\n}  // namespace Quib::Client\n")


def operations(schemas):
    """Returns for each path the record in the request's body, or None, and whether the request may be sent twice."""
    all = {}
    for schema in schemas:
        for service in schema.services:
            for operation in service.members:
                path = operation.annotations["path"].partition("/{")[0]
                record, twice = all.get(path, (None, True))
                all[path] = (record or (operation.body and operation.body.definition),
                             twice and operation.annotations.get("twice") == "true")
    return dict(sorted(all.items()))


OPERATIONS = """// Generated from protocol/endpoints.
#pragma once

#include <span>

namespace Quib::Client {

struct RecordTable;

struct Operation {
  const char* Path;            // without the arguments that a call appends
  const RecordTable* Request;  // the record in the request's body; null: the body is empty
  bool MayComeTwice;           // may be resent while the server still processes the first attempt
};
std::span<const Operation> Operations();  // all requests that the server knows

}  // namespace Quib::Client
"""


def operations_source(schemas):
    all = operations(schemas)
    homes = sorted({record.schema.name for record, _ in all.values() if record})
    includes = "".join(f'#include "protocol/{home}.h"\n' for home in homes)
    lines = "".join(f'    {{"{path}", {f"&{qualified(record)}::Own" if record else "nullptr"}, '
                    f'{"true" if twice else "false"}}},\n' for path, (record, twice) in all.items())
    return (f'// Generated from protocol/endpoints.\n#include "protocol/operations.h"\n\n'
            f'#include "client/RecordTable.h"\n{includes}\nnamespace Quib::Client {{\n\n'
            f"static constexpr Operation operations[] = {{\n{lines}}};\n"
            "std::span<const Operation> Operations() { return operations; }\n\n}  // namespace Quib::Client\n")
