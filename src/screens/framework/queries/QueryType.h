#pragma once

#include "screens/framework/QueryParams.h"
#include "screens/framework/UIModel.h"

// For a list whose rows are of several classes with different properties.
template <class... Models>
struct AnyOf {};

// A query as screens know it: its name, its function and the classes of its models.
class QueryType {
public:
    using Function = std::shared_ptr<UIModel> (*)(QueryParams& params);
    using Models = std::vector<const ModelType& (*)()>;

    template <auto function, class... Rows>
    static QueryType Of(const char* name) {
        using Root = typename decltype(Call<function>(std::declval<QueryParams&>()))::element_type;
        return QueryType(
            name, [](QueryParams& params) -> std::shared_ptr<UIModel> { return Call<function>(params); },
            {ModelsOf(static_cast<Root*>(nullptr)), ModelsOf(static_cast<Rows*>(nullptr))...});
    }

    QueryType(const QueryType&) = delete;
    ~QueryType();

    static const QueryType* Find(std::string_view name);

    std::shared_ptr<UIModel> Run(QueryParams& params) const { return mFunction(params); }
    // At depth 0 its own model, at 1 the rows of that, and so on; empty below the deepest list.
    std::vector<const ModelType*> GetModels(int depth) const;

private:
    QueryType(std::string_view name, Function function, std::vector<Models> models);

    template <auto function>
    static auto Call(QueryParams& params) {
        if constexpr (std::is_invocable_v<decltype(function)>)
            return function();
        else
            return function(params);
    }
    template <class Model>
    static Models ModelsOf(Model*) {
        return {&ModelType::Of<Model>};
    }
    template <class... Model>
    static Models ModelsOf(AnyOf<Model...>*) {
        return {&ModelType::Of<Model>...};
    }

    std::string_view mName;
    Function mFunction;
    std::vector<Models> mModels;
};

namespace Query {
std::vector<std::string> GetQueries();   // by name
bool IsRequest(std::string_view query);  // one that changes something, as its name tells
}  // namespace Query

// After a function of the namespace `Query`, with the classes of its rows from the outermost list inwards:
//
//   std::shared_ptr<ScreenShelves> Query::HomeScreenShelves(const QueryParams& params) { … }
//   REGISTER_QUERY(HomeScreenShelves, Shelf, ShelfBook);
//
// The function takes `const QueryParams&`, `QueryParams&` or nothing.
#define REGISTER_QUERY(Name, ...)                             \
    [[maybe_unused]] static const QueryType queryType##Name = \
        QueryType::Of<&Query::Name __VA_OPT__(, ) __VA_ARGS__>(#Name)
