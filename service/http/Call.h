#pragma once

#include <map>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <string>

using Json = nlohmann::ordered_json;  // lists and members come in the order of the data files

struct UploadedFile {
    std::string name;
    std::string type;
    std::string content;
};

// A request as the routes see it, already checked against what its route allows.
struct Call {
    std::string method;
    std::string path;  // without the query
    std::map<std::string, std::string> query;
    std::map<std::string, std::string> headers;  // names in lower case
    std::string text;
    std::map<std::string, UploadedFile> form;

    std::map<std::string, std::string> names;  // what stands for {name} in the route
    Json body;
    int account = 0;  // who is signed in; 0 for nobody

    int Number(const std::string& name) const;  // the id that stands for {name}; -1 for anything else
};

// "{files}" and "{pages}" in a JSON answer become their addresses.
struct Answer {
    int status = 200;
    std::string body;
    std::string type = "application/json";
    std::string location;  // where a redirect leads
};

// Ends a call with an error answer. The reason names members, never their values.
struct Refusal : std::runtime_error {
    Refusal(int status, const std::string& reason) : std::runtime_error(reason), status(status) {}
    int status;
};

Answer Result(const Json& result);  // in the envelope that most answers have
Answer List(const Json& list);      // the envelope of long lists
Answer Plain(const Json& answer);
Answer Redirect(const std::string& location);
