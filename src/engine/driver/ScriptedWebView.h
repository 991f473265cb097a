#pragma once

// From now on a web view only fetches its pages, and the command `page` stands in for the person before it.
void UseScriptedWebView();
