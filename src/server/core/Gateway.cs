using Banners.Messages;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;

namespace Banners.Server;

/// <summary>The one address that takes every request: it finds the session, opens the body and closes the reply.</summary>
public sealed class Gateway(
    Router router,
    Sessions sessions,
    Handshake handshake,
    ResourcePacks packs,
    PayPages payPages,
    ServerOptions options,
    Task isReady
) : IHttpApplication<HttpContext>
{
    /// <summary>Several times what the longest text or list of a player needs. Some replies repeat what was asked.</summary>
    public const int LargestBody = 1 << 16;

    /// <summary>Tells whoever opens the address in a browser that it is the right one.</summary>
    private const string Greeting = """
        Banners of Han: this server is open. Join it with ./play --server and this address.
        汉旗：服务器已开启。用 ./play --server 加上本页地址即可加入。

        """;

    private readonly SemaphoreSlim _slowRequests = new(Math.Max(1, Environment.ProcessorCount / 3)),
        _registrations = new(1);

    public HttpContext CreateContext(IFeatureCollection features) => new DefaultHttpContext(features);

    public void DisposeContext(HttpContext context, Exception? exception) { }

    public async Task ProcessRequestAsync(HttpContext context)
    {
        await isReady;
        if (context.Request.Path.Value?.StartsWith(PayPages.Path, StringComparison.Ordinal) == true)
        {
            await payPages.Send(context);
            return;
        }
        if (HttpMethods.IsGet(context.Request.Method))
        {
            await (context.Request.Path == "/" ? Greet(context.Response) : packs.Send(context));
            return;
        }
        byte[] body;
        try
        {
            using var stream = new MemoryStream();
            await context.Request.Body.CopyToAsync(stream);
            body = stream.ToArray();
        }
        catch (BadHttpRequestException e)
        {
            context.Response.StatusCode = e.StatusCode;
            return;
        }
        byte[] reply = await Answer(context.Request.Headers, body);
        context.Response.ContentLength = reply.Length;
        await context.Response.Body.WriteAsync(reply);
    }

    private static Task Greet(HttpResponse response)
    {
        response.ContentType = "text/plain; charset=utf-8";
        return response.WriteAsync(Greeting);
    }

    /// <summary>Always at least one byte: the client takes an empty reply for a broken line.</summary>
    private async Task<byte[]> Answer(IHeaderDictionary headers, byte[] body)
    {
        string name = headers["URL"].ToString().Trim();
        if (name == Handshake.Name)
            return Guard(name, () => handshake.Answer(body));
        Session session;
        try
        {
            session = sessions.Find(headers["Session"]);
            session.Language = headers.AcceptLanguage.ToString() is ("zh-hans" or "en") and var known ? known : null;
            CheckSignature(headers, session);
        }
        catch (GameError error)
        {
            return Wire.Refusal(error);
        }
        bool enveloped = headers["IncludeOther"] == "True";
        long? number = long.TryParse(headers["Number"], out long place) ? place : null;
        string request = Session.Request(name, headers["Timestamp"].ToString(), body);
        byte[] Run() =>
            Wire.Reply(
                router.Run(name, new(session, request, Wire.OpenRequest(body, session.Key), enveloped, number)),
                session.Key
            );
        Task<byte[]> RunOnce() =>
            number == null
                ? session.Answer(request, headers["Retry"] == "True", () => Guard(name, Run))
                : Task.FromResult(session.AnswerInTurn(number.Value, () => Guard(name, Run)));
        if (!AccountFeature.HashesPassword(name))
            return await RunOnce();
        // Of all who want an account, only one stands in line with those who have one.
        return await (
            AccountFeature.MakesAccount(name)
                ? InTurn(_registrations, () => InTurn(_slowRequests, RunOnce))
                : InTurn(_slowRequests, RunOnce)
        );
    }

    /// <summary>Slow requests wait without a thread, and leave most of the processor to those who play.</summary>
    private static async Task<byte[]> InTurn(SemaphoreSlim line, Func<Task<byte[]>> answer)
    {
        await line.WaitAsync();
        try
        {
            return await answer();
        }
        finally
        {
            line.Release();
        }
    }

    /// <summary>No error of one request ends more than that request.</summary>
    private byte[] Guard(string name, Func<byte[]> run)
    {
        try
        {
            return run();
        }
        catch (GameError error)
        {
            return Wire.Refusal(error);
        }
        catch (Exception e) when (SaveFile.IsToBlame(e))
        {
            options.Log($"{name} failed: {options.SaveFile.Explain(e, isRunning: true).Message}");
            return Wire.Refusal(new(SaveFile.CodeOf(e)));
        }
        catch (Exception e)
        {
            options.Log($"{name} failed: {e}");
            return Wire.Refusal(new(GameError.Fault));
        }
    }

    private static void CheckSignature(IHeaderDictionary headers, Session session)
    {
        if (
            headers["sign"] is [{ Length: > 0 } signature]
            && signature != RequestSignature.Of(session.Id, headers["zoneTag"].ToString(), session.KeyText)
        )
            throw new GameError(GameError.SessionLost);
    }
}
