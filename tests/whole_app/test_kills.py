#!/usr/bin/env python3
"""Kills the app in the middle of things. KILL_SEED chooses the moments, and how the service fails."""
import json
import os
import random
import time
import unittest
from collections import Counter
from glob import glob

from running import FIRST_START, WholeAppTest, sign_in_by_code, sign_in_by_password

THEO, INES = "12", "13"
CODES = {THEO: "THEO07", INES: "INES10"}
UPLOADS = [
    [],
    [{"call": "POST mobile/child/*", "status": 500, "times": -1}],  # not taken
    [{"call": "POST mobile/child/*", "cut": 5, "times": -1}],  # taken, but the app never hears of it
    [{"call": "POST mobile/child/*", "status": 200, "body": "<html>", "times": -1},  # another network answers
     {"call": "PUT oauth/token", "status": 503}],
]


def open_book(book):
    return f"screen BookDetails BookDetails.bookId={book}\nrun 0.5\ntap Actions/Read\n"


class KillTest(WholeAppTest):
    def setUp(self):
        super().setUp()
        self.chance = random.Random(int(os.environ.get("KILL_SEED", 1)))
        self.begun = set()  # (child, book)
        self.finished = set()

    def start_again(self, *screens):
        self.service.set_rules(*self.chance.choice(UPLOADS))
        app = self.start(before='allow "Error during sending AICompTest results"')
        app.do("frames 8 0.25\nuntil 60 Canvas/Welcome active false")
        self.assertIn(app.get("Navigator", "activeScreen"), screens)
        return app

    def kill_soon(self, app):
        time.sleep(self.chance.random() ** 3 / 10)
        return app.kill()

    def kill_during(self, app, script, lines_from_end):
        """While one of the script's last lines runs, or just after them."""
        lines = script.strip().splitlines()
        lines.insert(len(lines) - self.chance.randint(0, lines_from_end), "echo now")
        app.begin("\n".join(lines + ["frames 9999"]))
        return app.read_up_to("now") + self.kill_soon(app)

    def open(self, app, child, book):
        self.begun.add((child, book))
        app.do(open_book(book) + "until 60 OpenBook isPlaying true")

    def read_through(self, app, child, book):
        self.open(app, child, book)
        for _ in range(1000):
            if app.do("frames 1 0.25\nget Navigator activeScreen") != ["Book"]:
                return self.finished.add((child, book))
        self.fail(f"book {book} doesn't end")

    def count_readings(self):
        kept = self.service.store()["kept"]
        return Counter((child, reading["bookId"]) for child in kept for reading in kept[child].get("readings") or [])

    def get_answers(self):
        kept = self.service.store()["kept"]
        return {(child, test["testId"]): test["results"] for child in kept for test in kept[child].get("tests") or []}

    def has_begun_download(self, book):
        # That of a path fails when the app removes a folder meanwhile.
        return any(glob(pattern, root_dir=self.data) for pattern in ("downloads/*", f"books/{book}_*"))

    def test_the_next_start_works_and_nothing_finished_is_lost(self):
        app = self.start()
        app.do(FIRST_START + sign_in_by_code(CODES[THEO]))
        readings, answers = self.count_readings(), self.get_answers()

        # A sign-in
        self.service.set_rules(*self.chance.choice(UPLOADS))
        self.read_through(app, THEO, "13")
        self.kill_during(app, sign_in_by_code(CODES[INES]), 6)
        app = self.start_again("Library", "Login")

        # A download, or its unpacking
        app.do(sign_in_by_code(CODES[INES]))
        self.read_through(app, INES, "14")
        app.begin(open_book("11") + "frames 9999")
        while app.process.poll() is None and not self.has_begun_download("11"):
            time.sleep(0.001)
        self.kill_soon(app)
        app = self.start_again("Library")

        # A reading
        self.open(app, INES, "11")
        self.kill_during(app, "frames 4 0.25\ncall OpenBook ShowNextPage\n" * 3 + "frames 4 0.25\n", 7)
        app = self.start_again("Library")

        # A test
        test = "screen CompTest AICompTest.testId=504\ntap Start\n" + "tap AnswerB\ntap Next\n" * 6
        is_taken = "taken" in self.kill_during(app, test + "echo taken\nframes 1\n", 3)
        app = self.start_again("Library")

        # A change of profile
        app.do(sign_in_by_password("family@demo.example", "Picture-books1")
               + "until 60 Navigator activeScreen ProfileSelector\nrun 0.5")
        self.kill_during(app, "tap Reader#3\nframes 1\nframes 1", 2)
        app = self.start_again("Library")
        self.assertEqual(json.loads(app.do("query ActiveUser")[0])["name"], "Theo")

        self.service.set_rules()
        app.do("frames 260 0.25\n" + sign_in_by_code(CODES[THEO]) + "frames 260 0.25")
        app.quit()

        arrived = self.count_readings() - readings
        self.assertLessEqual(self.finished, set(arrived), "lost")
        self.assertLessEqual(arrived, Counter(self.begun), "twice, or under another child")
        changed = {test: len(results) for test, results in self.get_answers().items() if results != answers[test]}
        self.assertIn(changed, [{(INES, 504): 6}] + ([] if is_taken else [{}]))
        self.assertEqual(list(self.data.glob("downloads/*")), [])


unittest.main()
