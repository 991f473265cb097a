#!/usr/bin/env python3
"""Signs in in every way, and searches all that the app writes or logs for what was secret."""
import base64
import gzip
import io
import json
import re
import subprocess
import unittest
import urllib.parse
import zipfile

from running import FIRST_START, WholeAppTest, sign_in_by_code, sign_in_by_password

LINK_KEY = b"demo-key-of-link"
SECRET_NAME = re.compile(r"password|token$|secret|^(access)?code$|^state$|^authorization$", re.IGNORECASE)


def spellings(secret):
    plain = secret.encode()
    yield from [plain, secret.encode("utf-16-le"), secret.encode("utf-16-be"), plain.hex().encode()]
    yield from [urllib.parse.quote(secret, safe="").encode(), urllib.parse.quote_plus(secret).encode()]
    # Inside a longer text it may begin at any of three bytes, and its neighbours change its first and last letters.
    for shift, skipped in enumerate([0, 2, 3]):
        for encode in [base64.b64encode, base64.urlsafe_b64encode]:
            yield encode(bytes(shift) + plain)[skipped:(shift + len(plain)) * 4 // 3]


def unpack(content):
    yield content
    if content.startswith(b"\x1f\x8b"):
        yield from unpack(gzip.decompress(content))
    elif content.startswith(b"PK\3\4"):
        archive = zipfile.ZipFile(io.BytesIO(content))
        for name in archive.namelist():
            yield from unpack(archive.read(name))


def search(content, secrets):
    parts = list(unpack(content))
    return {secret for secret in secrets if any(word in part for word in set(spellings(secret)) for part in parts)}


def named_secrets(value, name=""):
    if isinstance(value, dict):
        for key, member in value.items():
            yield from named_secrets(member, key)
    elif isinstance(value, str) and SECRET_NAME.search(name) and len(value) >= 6:
        yield value.removeprefix("Bearer ")


def secrets_of(call):
    """Tokens, and the digests that stand for passwords, are only known from what went over the wire."""
    yield from named_secrets(call.get("headers"))
    yield from named_secrets(dict(urllib.parse.parse_qsl(urllib.parse.urlsplit(call["target"]).query)))
    for text in [call["body"], call.get("answer", "")]:
        if text.startswith("{"):
            yield from named_secrets(json.loads(text))


def encrypt_for_link(secret):
    command = ["openssl", "enc", "-aes-128-ecb", "-K", LINK_KEY.hex()]
    return subprocess.run(command, input=secret.encode(), capture_output=True, check=True).stdout.hex()


def arrive(screen):
    return f"until 60 Navigator activeScreen {screen}\nuntil 60 Busy active false\nrun 0.5\n"


ENTER_CODE = arrive("SMSVerification") + "type 246810\nkey Enter\n"
REGISTER = "screen Login\nscreen RegistrationFormMobileNumber\ntap FormRow/Name\ntype Kim\n"
EDIT_ACCOUNT = "screen Dashboard 0\nrun 0.5\ntap ChangeAccount\nrun 0.4\n"
REFUSED = "until 60 PasswordForm/FormError/Error active true"
LINK_FAILS = "until 60 SSOError active true\nrun 0.5\ntap ToLibrary\nrun 0.5\n"
SEND_FEEDBACK = """screen SendFeadback
run 0.4
tap Message
type "No sound"
tap Submit
until 60 Thanks active true
tap Thanks/Done
run 0.5
"""

# What a person knows, and how it is used.
WAYS = [
    (["Wrong-word1"], sign_in_by_password("family@demo.example", "Wrong-word1") + REFUSED),
    (["Picture-books1"], sign_in_by_password("family@demo.example", "Picture-books1") + arrive("ProfileSelector")),
    (["Staying-on4"], EDIT_ACCOUNT + """tap PasswordTab
        tap OldPassword
        type Picture-books1
        key Tab
        type Staying-on4
        key Enter
        until 60 ProcessResult active true
        key Enter
        until 5 AccountEdit active false"""),
    (["Noa-reads5"], """screen RegisterChild
        tap FormRow/Name
        type Noa
        key Tab
        key Enter
        key Down
        key Enter
        key Tab
        type noa.lee
        key Tab
        type Noa-reads5
        key Enter
        """ + arrive("AddChild")),
    (["MILA04"], sign_in_by_code("MILA04") + arrive("Library")),
    (["246810"], """screen Login
        tap ByPhone
        tap Accept/Box
        tap Phone/Country
        tap InputFilter
        type +44
        key Enter
        tap Phone/Number
        type 2000000001
        key Enter
        """ + ENTER_CODE + arrive("ProfileSelector")),
    (["demo-pupil"], "screen Login\ntap BySchool\ntap SchoolForm/Submit\npage /pages/school/token:demo-pupil\n" +
     arrive("Library")),
    (["code-of-apple"], "screen Login\ntap Apple\npage /api/oauth/apple/redirect?code=code-of-apple&state={state}\n" +
     arrive("ProfileSelector")),
    (["New-family4"], REGISTER + "tap FormRow/Email\ntype kim@demo.example\nkey Tab\ntype New-family4\nkey Enter\n" +
     arrive("AddChild")),
    ([], REGISTER + "key Tab\ntype 13800000001\nkey Enter\n" + ENTER_CODE + arrive("AddChild")),
    (["no-such-pupil"], "link lirrareading://?ssoId=classera&clientToken=no-such-pupil\n" + LINK_FAILS),
    (["sent-offline"], "device network false\nlink lirrareading://?ssoId=classera&clientCode=sent-offline\n" +
     LINK_FAILS + "device network true"),
    (["never-loaded"], """screen Login
        tap BySchool
        tap SchoolForm/Submit
        allow CallOnError
        page http://127.0.0.1:1/?token:never-loaded
        until 60 WebFailure active true
        tap WebBack
        until 5 Busy active false"""),
    (["demo-teacher-code"], "link lirrareading://?ssoId=classera&clientCode=demo-teacher-code\n" + arrive("Library")),
    (["demo-family-server"], "link lirrareading://?clientid=classera&token=demo-family-server\n" + arrive("Library")),
    (["INES10", encrypt_for_link("INES10")],
     f"link https://read.demo.example/?studentcode={encrypt_for_link('INES10')}\n" + arrive("Library")),
]


class SearchTest(unittest.TestCase):
    def test_finds_a_secret_in_every_form(self):
        secret = "Pass+word/1?"
        plain = secret.encode()
        zipped = io.BytesIO()
        with zipfile.ZipFile(zipped, "w", zipfile.ZIP_DEFLATED) as archive:
            archive.writestr("log", gzip.compress(plain * 9))
        forms = [plain, b"p=Pass%2Bword%2F1%3F&", f"a {secret}.".encode("utf-16"), gzip.compress(plain * 9),
                 zipped.getvalue(), *(base64.b64encode(start + plain + b"!") for start in [b"", b"a", b"ab"])]
        for content in forms:
            self.assertEqual(search(content, {secret, "Pass+word/2?"}), {secret}, content)


class SecretsTest(WholeAppTest):
    def expect_nowhere(self, secrets):
        secrets = secrets | {secret for call in self.service.sent() for secret in secrets_of(call)}
        places = {str(path): path.read_bytes() for path in [*self.data.rglob("*"), self.log] if path.is_file()}
        places["file names"] = " ".join(places).encode()
        places["uploaded logs"] = json.dumps(self.service.store().get("logs")).encode()
        self.assertEqual({place: found for place, content in places.items() if (found := search(content, secrets))}, {})

    def test_no_way_of_signing_in_leaves_a_secret(self):
        secrets = {"Theo-reads7"}
        app = self.start()
        app.do(FIRST_START)
        # An answer that breaks off after its tokens.
        self.service.set_rules({"call": "POST oauth/token/password", "cut": 250})
        app.do(sign_in_by_password("theo.park", "Theo-reads7") + REFUSED)
        # After each, since the next sign-out may remove what it has left.
        for known, script in WAYS:
            secrets.update(known)
            app.do(script)
            self.expect_nowhere(secrets)
        app.do(SEND_FEEDBACK)
        app.kill()

        # A token of the web library starts the app, which reports the crash.
        token = [call["headers"]["authorization"] for call in self.service.sent() if "/child/12/" in call["target"]][-1]
        hidden = encrypt_for_link(token.removeprefix("Bearer "))
        app = self.start(f"lirrareading://?webLibraryToken={hidden}&webLibraryUser=12")
        app.do(arrive("Library") + "screen Dashboard 0\n" + SEND_FEEDBACK)
        app.quit()
        self.expect_nowhere(secrets | {hidden})

        refused = [call["target"] for call in self.service.sent() if call["method"] != "GET" and "refusal" in call]
        self.assertEqual(refused, ["/api/oauth/token/password"], "only the wrong password")
        logs = self.service.store()["logs"]
        self.assertEqual([log["feadback"] for log in logs], ["No sound", "APplication Crashed", "No sound"])
        with self.assertRaisesRegex(AssertionError, "(?s)debug.log.*uploaded logs"):
            self.expect_nowhere({"STARTED BY DEEPLINK"})


unittest.main()
