/*
 * Shows an open order as a small web page and pays it when the button is pressed. Send reads the
 * order's number from the address and enters the realm in that number's zone, where Visit checks
 * it against the player's stored state. A GET yields the description with a form; a POST goes on
 * to TopUpFeature.Pay, which moves the order among the paid ones. The goods are not given here but
 * by the client's next order check.
 */
using System.Net;
using System.Security.Cryptography;
using System.Text;
using Microsoft.AspNetCore.Http;

namespace Banners.Server;

/// <summary>An order's number tells whose it is, so that a page finds it without a session. Only its secret is hard to guess.</summary>
public sealed record OrderNumber(string Zone, string PlayerId, string Secret)
{
    /// <summary>
    /// The last two parts are the player and the secret, and all before them is the zone, which may
    /// hold hyphens itself: "a-b-7-x" gives zone "a-b", player "7" and secret "x". A text without a
    /// hyphen gives null.
    /// </summary>
    public static OrderNumber? Read(string text) =>
        text.Split('-') is [.. var zone, var player, var secret] ? new(string.Join('-', zone), player, secret) : null;

    /// <summary>
    /// The exact reverse of Read. Visit compares this text with the stored OpenOrder, so a change
    /// of format would orphan the orders that are open.
    /// </summary>
    public override string ToString() => $"{Zone}-{PlayerId}-{Secret}";
}

/// <summary>The web page on which an order is confirmed. Looking at it changes nothing, and its one button asks for nothing.</summary>
public sealed class PayPages(Realm realm)
{
    public const string Path = "/pay/";

    private const string Style = """
        html{min-height:100%;background:#26150e radial-gradient(circle at 50% 30%,#5a2a18,#26150e 70%)}
        body{margin:0;padding:12vh 1em;color:#452819;font:18px/1.5 sans-serif;text-align:center}
        header{position:relative;display:inline-block;margin-bottom:-1.3em;padding:.45em 2em;font:bold 1.2em serif;color:#fff6dc;background:linear-gradient(#c9452a,#7a1e12);border:2px solid #e8c170;border-radius:10px}
        main{max-width:31em;margin:auto;padding:2em;background:linear-gradient(#f1e3c4,#d9c49a);border:3px solid #8a6434;border-radius:12px;box-shadow:0 12px 40px #000}
        h1{margin:.3em 0;font-family:serif;color:#7a1e12}
        strong{display:block;text-wrap:balance;margin:1.2em 0;padding:.5em;font-size:.9em;background:#38886a;color:#fff;border-radius:6px}
        button{padding:.5em 2.4em;font:bold 1.2em sans-serif;color:#fff;background:linear-gradient(#f58a3c,#b43214);border:2px solid #7a1e12;border-radius:9px;cursor:pointer}
        """;

    public async Task Send(HttpContext context)
    {
        var request = context.Request;
        string? content = null;
        // The slice needs a path that begins with Path; a shorter one would throw. An unreadable
        // number and a refused visit both leave content null and get the same 404 page.
        if (OrderNumber.Read(request.Path.Value![Path.Length..]) is { } number)
            content = realm.Act(new([], realm.Options.Time.GetUtcNow()) { Zone = number.Zone }, c => Visit(c, number, request));
        var response = context.Response;
        response.StatusCode = content == null ? StatusCodes.Status404NotFound : StatusCodes.Status200OK;
        response.ContentType = "text/html; charset=utf-8";
        response.Headers.CacheControl = "no-store";
        // Nothing may load or run but the inline style that Page writes, and the form may only
        // post back to this site.
        response.Headers.ContentSecurityPolicy =
            "default-src 'none'; style-src 'unsafe-inline'; form-action 'self'; frame-ancestors 'none'";
        await response.WriteAsync(Page(content ?? $"<p>{Words("unknown")}</p><strong>{Words("free")}</strong>"));
    }

    /// <summary>Null unless the order is open, and is the one that the address describes.</summary>
    private string? Visit(Call c, OrderNumber number, HttpRequest request)
    {
        // Only read: nobody but the holder of the number gets a player loaded.
        if (c.Database.PlayerState(number.Zone, number.PlayerId) is not { } stored)
            return null;
        // This decoded state serves for checking only: what is changed in it is not what Pay works
        // on, which gets its player from c.Other.
        var shop = c.Database.File.Decode<PlayerState>(stored).Shop;
        // Once paid, OpenOrder is empty, while a number's text holds at least two hyphens.
        // Reloading or posting a paid order again therefore ends in the 404 page.
        if (!IsSame(shop.OpenOrder, $"{number}") || Product.Find(c, shop.OpenProduct) is not { } product)
            return null;
        // A key missing from the query passes; one that is present must match.
        bool Agrees(string key, string value) => !request.Query.TryGetValue(key, out var given) || given == value;
        if (!Agrees("playerId", number.PlayerId) || !Agrees("productId", product.Item))
            return null;
        string about = Describe(c, product, shop.Products.Contains(product.Id));
        // The form names no action, so the browser posts to the same address, query included, and
        // the checks above run again before the payment.
        if (!HttpMethods.IsPost(request.Method))
            return $"{about}<form method=\"post\"><button>{Words("take")}</button></form>";
        TopUpFeature.Pay(c.Other(number.PlayerId)!, $"{number}");
        return $"{about}<p>{Words("done")}</p>";
    }

    /// <summary>
    /// The comparison takes the same time wherever the texts first differ, so its duration does not
    /// tell how much of a guess was right. Texts of unequal length are simply unequal.
    /// </summary>
    private static bool IsSame(string kept, string given) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(kept), Encoding.UTF8.GetBytes(given));

    private string Describe(Call c, Product product, bool hadBefore)
    {
        var item = c.Rules.Data["item"][product.Item];
        // An amount of 0 leaves its whole sentence out; otherwise the amount replaces {0} in the
        // translated text.
        string Line(string column, int gold) => gold == 0 ? "" : c.Text(item[column]).Replace("{0}", $"{gold}");
        string contents = Line("desc1", product.Gold) + Line(hadBefore ? "desc4" : "desc2", product.Bonus(hadBefore));
        return $"<h1>{WebUtility.HtmlEncode(c.Text(item["name"]))}</h1><p>{WebUtility.HtmlEncode(contents)}</p>"
            + $"<strong>{Words("free")}</strong>";
    }

    /// <summary>
    /// Puts content in unescaped, so whoever builds it must encode its texts first, as Describe and
    /// Words do.
    /// </summary>
    private string Page(string content) =>
        $"""
            <!doctype html>
            <html lang="{WebUtility.HtmlEncode(realm.Language)}"><meta charset="utf-8">
            <meta name="viewport" content="width=device-width">
            <title>{Words("title")}</title><style>{Style}</style>
            <header>{Words("title")}</header><main>{content}</main></html>
            """;

    private string Words(string key) =>
        WebUtility.HtmlEncode(realm.Rules.Data.Text(realm.Rules.Data["srv_paypage"][key]["text"], realm.Language));
}
