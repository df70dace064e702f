// What a check found, for people or for programs.
#pragma once

#include <cstdint>
#include <ostream>
#include <string>
#include <vector>

#include "host/program/messages.h"
#include "host/zoltapi/result_list.h"

namespace zolt::program {

// `code` is the host library's result code of the check.

int exitStatusOf(std::int32_t code);
std::string resultOf(std::int32_t code);  // "ZOLT_OK (0)"

// Findings grouped by Nutzdatenblock below a title, with the fields' labels, and a line that sums up.
void writeText(std::ostream& out, const std::string& title, const std::vector<host::Finding>& findings,
               std::int32_t code, bool colours);

// For programs, which rely on this form: one line for each finding, its columns divided by tabs,
//   "Fehler" or "Hinweis", error key, field name, rule name, text, ticket
// and a last one for the result, also of a file that could not be read: "Ergebnis", code, name of the code.
// It tells what failed when that was not the check, but a PDF. Before them, for each file, stands a line with
// "Datei" and its name, and behind the findings one with "PDF" or "Lieferung" for each file that was printed.
void writeTsv(std::ostream& out, const std::vector<host::Finding>& findings);
void writeTsvFile(std::ostream& out, const char* kind, std::string path);
void writeTsvResult(std::ostream& out, std::int32_t code);

}  // namespace zolt::program
