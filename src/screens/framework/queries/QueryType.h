#pragma once

#include "screens/framework/submission/IProcess.h"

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
        static_assert(!std::is_base_of_v<IProcess, RootOf<function>>, "use REGISTER_REQUEST");
        return Make<function, Rows...>(name, false);
    }
    template <auto function>
    static QueryType OfRequest(const char* name) {
        return Make<function>(name, true);
    }

    QueryType(const QueryType&) = delete;
    ~QueryType();

    static const QueryType* Find(std::string_view name);

    std::shared_ptr<UIModel> Run(QueryParams& params) const { return mFunction(params); }
    bool IsRequest() const { return mIsRequest; }
    // At depth 0 its own model, at 1 the rows of that, and so on; empty below the deepest list.
    std::vector<const ModelType*> GetModels(int depth) const;

private:
    QueryType(std::string_view name, Function function, std::vector<Models> models, bool isRequest);

    template <auto function>
    static auto Call(QueryParams& params) {
        if constexpr (std::is_invocable_v<decltype(function)>)
            return function();
        else
            return function(params);
    }
    template <auto function>
    using RootOf = typename decltype(Call<function>(std::declval<QueryParams&>()))::element_type;

    template <auto function, class... Rows>
    static QueryType Make(const char* name, bool isRequest) {
        return QueryType(
            name, [](QueryParams& params) -> std::shared_ptr<UIModel> { return Call<function>(params); },
            {ModelsOf(static_cast<RootOf<function>*>(nullptr)), ModelsOf(static_cast<Rows*>(nullptr))...},
            isRequest);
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
    bool mIsRequest;
};

namespace Query {
std::vector<std::string> GetQueries();  // by name
}  // namespace Query

// After a function of the namespace `Query`, with the classes of its rows from the outermost list inwards:
//
//   std::shared_ptr<ScreenShelves> Query::HomeScreenShelves(const QueryParams& params) { … }
//   REGISTER_QUERY(HomeScreenShelves, Shelf, ShelfBook);
//
// The function takes `const QueryParams&`, `QueryParams&` or nothing. It only reads: whenever data arrive, a
// day begins or the window changes its shape, it runs again.
#define REGISTER_QUERY(Name, ...)                             \
    [[maybe_unused]] static const QueryType queryType##Name = \
        QueryType::Of<&Query::Name __VA_OPT__(, ) __VA_ARGS__>(#Name)

// The same for a function that does something: it runs only when its form is sent or its screen is opened.
#define REGISTER_REQUEST(Name) \
    [[maybe_unused]] static const QueryType queryType##Name = QueryType::OfRequest<&Query::Name>(#Name)
