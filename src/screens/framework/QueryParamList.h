#pragma once

#include <map>

#include "screens/framework/QueryParams.h"

class IParamSource;

// What a screen is opened with: the parameters of each of its queries. It is shared: the back stack keeps
// it, with all that loading the screen has added.
class QueryParamList {
public:
    // QueryParamList::Of("BookDetails", {{"bookId", id}})
    static std::shared_ptr<QueryParamList> Of(std::string_view query, QueryParams params);

    void AddParam(std::string_view query, std::string_view name, Value value);
    void AddParam(const IParamSource& source);

    std::shared_ptr<QueryParams> GetParams(std::string_view query) const;  // none when it was given none
    Value GetParam(std::string_view query, std::string_view name) const;
    void Clear() { mParametersByQuery.clear(); }

private:
    std::map<std::string, std::shared_ptr<QueryParams>, std::less<>> mParametersByQuery;
};
