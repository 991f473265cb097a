#!/usr/bin/env python3
"""A child lives with the app for several days. Each morning shows what is true by then, without a touch."""
import json
import unittest

from running import FIRST_START, Service, WholeAppTest, sign_in_by_code

THEO, HOMEWORK = "12", "14"


def answer(call, result):
    return {"call": "GET mobile/" + call, "times": -1, "body": {"result": result}}


class MorningsTest(WholeAppTest):
    def begin_day(self, date, *rules, promotion=None, **options):
        """The service goes on with what it has kept, its address too, and with this promotion for children or none."""
        self.service.end()
        self.service = Service(self.folder, "--time", date)
        self.addCleanup(self.service.end)
        self.service.set_rules(*rules, answer("config", self.configure(promotion)))
        return self.start(options=("--time", date), **options)

    def configure(self, promotion):
        settings = self.service.get("api/mobile/config?locale=en")["result"]["list"]
        rows = [row for row in settings if row["key"] != "promo"]
        if promotion:
            promo = {"title": promotion, "start": "2026-01-01T00:00:00Z", "end": "2027-01-01T00:00:00Z", "condition": "Child"}
            promos = [promo, {**promo, "checkOn": ["Search"]}]
            rows.append({"id": 99, "key": "promo", "value": json.dumps({"promos": promos})})
        return {"list": rows, "count": len(rows)}

    def change_overnight(self, change):
        store = self.service.store()
        change(store["kept"][THEO])
        self.service.end()
        self.service.file.write_text(json.dumps(store))

    def look(self, app):
        """The promotion, the number on the bell, the cards that wait, and the first cover, soon after the start."""
        app.do("frames 12 0.25")
        promotion = None
        if app.get("LibraryPopupPromo", "active") == "true":
            promotion = app.get("LibraryPopupPromo/Sheet/Frame/TitleRow/WindowTitle", "text")
            app.do("tap LibraryPopupPromo/Sheet/Frame/Close")
        app.do("until 20 Canvas/Welcome active true\nuntil 20 Canvas/Welcome active false\nframes 8 0.25")
        self.assertEqual(app.get("Navigator", "activeScreen"), "Library")
        return promotion, int(app.get("Bell/Count/Number", "text")), int(app.get("Popups", "openCards")), app.get("Band/Title", "text")

    def count_readings(self, book):
        return [reading["bookId"] for reading in self.service.store()["kept"][THEO]["readings"]].count(book)

    def test_each_shows_the_present_state(self):
        app = self.begin_day("2026-03-10T16:00:00Z", promotion="Read outside")
        app.do(FIRST_START + sign_in_by_code("THEO07"))
        promotion, bell, cards, cover = self.look(app)
        self.assertEqual((promotion, cover), ("Read outside", "The Other Sock"))
        app.quit()

        def give_homework(theo):
            theo["hiddenBooks"] = [11]
            theo["notifications"].append({**theo["notifications"][-1], "id": 5000, "link": f"book://{HOMEWORK}?exp=2099-01-05",
                                          "createdAt": "2026-03-11T06:00:00Z"})

        self.change_overnight(give_homework)
        app = self.begin_day("2026-03-11T07:00:00Z")
        second_day = (None, bell + 1, cards + 1, "Harbour Street")
        self.assertEqual(self.look(app), second_day)
        readings = self.count_readings(HOMEWORK)
        app.do(f"screen BookDetails BookDetails.bookId={HOMEWORK}\nrun 0.5\ntap Actions/Read\nuntil 60 OpenBook isPlaying true\n"
               "frames 12 0.25\ncall OpenBook ShowNextPage\nframes 12 0.25")
        app.quit()  # inside the book

        app = self.begin_day("2026-03-12T07:00:00Z", promotion="Never heard of", before="device network false")
        self.assertEqual(self.look(app), second_day)
        begun = json.loads(app.do("query ShelfContinue")[0])["list"]
        self.assertIn(HOMEWORK, [book["id"] for book in begun])
        app.quit()

        self.change_overnight(lambda theo: theo.update(hiddenBooks=[]))
        app = self.begin_day("2026-03-13T07:00:00Z", promotion="Rainy days")
        self.assertEqual(self.look(app), ("Rainy days", bell + 1, cards + 1, "The Other Sock"))
        app.do("tap SearchButton\nuntil 2 LibraryPopupPromo active true")
        app.do("frames 260 0.25")
        app.quit()
        self.assertEqual(self.count_readings(HOMEWORK), readings + 1)

        published = answer("v2/books", {"list": [{"id": 77, "title": "Brand New", "type": "book"}], "count": 1})
        app = self.begin_day("2026-03-14T07:00:00Z", answer("books/latestUpdate", "2099-01-01T00:00:00Z"), published,
                             link="lirrareading://book/77")
        app.do("until 15 Navigator activeScreen BookDetails")
        self.assertEqual(app.get("BookTitle", "text"), "Brand New")
        app.quit()

        app = self.begin_day("2026-03-15T07:00:00Z", {"call": "*", "wait": 60, "times": -1}, before="hurry 0")
        app.do("until 10 Navigator activeScreen Library")
        app.kill()

        raised = answer("config", {"list": [{"id": 1, "key": "min_android_version", "value": "99.0"}], "count": 1})
        app = self.begin_day("2026-03-16T07:00:00Z", raised)
        app.do("until 10 Update active true")


unittest.main()
