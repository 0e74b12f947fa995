/*
 * Calls the requests of the service client by reflection with made-up arguments, to check rules
 * that hold for all of them: an empty reply causes no error, and a closed screen hears nothing.
 * Requests finds the methods, Call invokes one, and Some and Callback make its arguments;
 * callbacks that return nothing count themselves in the static field called. The remaining tests
 * prepare particular replies and look at what the caches and the next requests make of them.
 */
using System.Linq.Expressions;
using System.Reflection;
using Banners.Client;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Tests.Service;

public sealed class RequestTests : IDisposable
{
    private readonly ServiceStage stage = new();

    private static VelkHttpWrapper Service => ServiceStage.Service;

    /// <summary>Leaves the till open: the test says when the player comes back from it.</summary>
    private sealed class UndecidedCustomer : DesktopActivity
    {
        /// <summary>
        /// Calls neither onTake nor onCancel, so a payment stays undecided until the test itself
        /// calls VelkonPayBack.
        /// </summary>
        protected override void ShowTill(string name, string contents, Action onTake, Action onCancel) { }
    }

    public RequestTests() => GenSDKHelper.Use(new UndecidedCustomer());

    public void Dispose()
    {
        // Use is static and outlasts this test, so the default activity is put back for whichever
        // test runs next.
        GenSDKHelper.Use(new());
        stage.Dispose();
    }

    /// <summary>A reply may lack whatever the server had nothing to say about. Nothing may fail on that, and the next request must go.</summary>
    [Fact]
    public void Every_request_copes_with_a_reply_that_brings_nothing()
    {
        stage.ReplyEmpty();
        int sending = 0;
        foreach (var method in Requests)
        {
            int before = stage.Sent.Count;
            Call(method);
            // Some methods send nothing for such arguments, so only those that added to Sent are
            // counted. The minimum at the end keeps the test from passing when reflection finds
            // next to nothing.
            if (stage.Sent.Count > before)
                sending++;
            Assert.True(stage.Faults.Count == 0, $"{method.Name}: {stage.Faults.FirstOrDefault()}");
            // No frame is run here: the reply is ready before the post returns, so the request
            // must be finished when the call comes back.
            Assert.False(Service.isRequiring, method.Name);
        }
        Assert.True(sending > 200);
    }

    private sealed class Screen : UIManager;

    [Fact]
    public void No_request_calls_a_screen_that_has_closed()
    {
        int asked = 0;
        foreach (var method in Requests)
        {
            // Loading everything is the game's own business, whoever has asked for it.
            if (method.Name == nameof(VelkHttpWrapper.VelkDoLoadMain))
                continue;
            // Both are emptied for each method, so that no unanswered request holds up the queue
            // and Sent[0] belongs to the method under test.
            Service.VelkClear();
            stage.Sent.Clear();
            var screen = new SceneObject("window").Add<Screen>();
            // Calling through Act ties the callbacks to this screen, which is what lets them be
            // dropped once it has closed.
            screen.Act(() => Call(method));
            if (stage.Sent.Count == 0)
                continue;
            asked++;
            // Reset only now, because a method may call back while it is being called. What counts
            // is a call after the screen has closed.
            called = 0;
            screen.deactive();
            stage.Sent[0].AnswerNothing();
            World.Frame();
            Assert.True(called == 0, method.Name);
        }
        Assert.True(asked > 200);
    }

    [Fact]
    public void No_answered_question_calls_a_screen_that_has_closed()
    {
        Action? agree = null;
        // Keeps the action behind the confirming button instead of showing a window, so the test
        // can press it later.
        SysDelegate.showAlertView = (_, _, _, _, _, onSure, _, _) => agree = onSure;
        var screen = new SceneObject("window").Add<Screen>();
        called = 0;
        // The request is sent only when agree runs, outside the call to Confirm, so the tie to the
        // screen must carry over from the question to the request.
        screen.Confirm("?", static () => Service.VelkSummonWuJiang("", static _ => Hear(), null));
        agree!();
        screen.deactive();
        stage.Sent[0].AnswerNothing();
        World.Frame();
        Assert.Equal(0, called);
    }

    /// <summary>Whatever the service answers through a callback.</summary>
    internal static IEnumerable<MethodInfo> Requests =>
        typeof(VelkHttpWrapper)
            .GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
            .Where(static method =>
                !method.IsGenericMethod && method.GetParameters().Any(static p => IsCallback(p.ParameterType))
            );

    /// <summary>
    /// Makes one argument for each parameter, in order. What the method throws arrives wrapped in a
    /// TargetInvocationException.
    /// </summary>
    internal static void Call(MethodInfo method) =>
        method.Invoke(Service, Array.ConvertAll(method.GetParameters(), static p => Some(p.ParameterType)));

    private static int called;

    private static void Hear() => called++;

    private static bool IsCallback(Type type) => type.IsAssignableTo(typeof(Delegate));

    /// <summary>
    /// Strings and delegates have no parameterless constructor and need their own cases. Activator
    /// gives zero for a number, a fresh object for a class and null for a nullable value.
    /// </summary>
    private static object? Some(Type type) =>
        type == typeof(string) ? ""
        : type == typeof(SceneObject) ? new SceneObject("hint")
        : IsCallback(type) ? Callback(type)
        : Activator.CreateInstance(type);

    private static Delegate Callback(Type type)
    {
        // The signature of Invoke decides the lambda: an Action<int> becomes one that ignores its
        // number and calls Hear, a Func<bool> one that returns false and counts nothing.
        var call = type.GetMethod("Invoke")!;
        var heard = Expression.Call(typeof(RequestTests), nameof(Hear), null);
        return Expression
            .Lambda(
                type,
                call.ReturnType == typeof(void) ? heard : Expression.Default(call.ReturnType),
                call.GetParameters().Select(static p => Expression.Parameter(p.ParameterType))
            )
            .Compile();
    }

    [Fact]
    public void A_refused_claim_gives_no_vitality()
    {
        Service.taskCache.VelkAddTaskContents([new() { taskId = "train", activityPower = 10 }]);
        Service.dailyTaskBoxCache.dailyTaskVitalityBoxes = [new() { boxId = "a", vitality = 10 }];
        // The refusal comes first, so the second round also shows that the task was still there to
        // be claimed.
        foreach (var (success, vitality) in new[] { (false, 0), (true, 10) })
        {
            stage.Reply(
                "clickReward",
                new DailyTaskResp { success = success, dailyTaskVitalityBoxes = [new() { boxId = "a", status = vitality / 10 }] }
            );
            Service.VelkclickDailyTaskReward("train", null, null);
            Assert.Equal(vitality, Service.dailyTaskBoxCache.curVitality);
            // The reply sets only the status of the box, so its vitality of 10 must be kept from
            // the box already held.
            Assert.Equal(
                (vitality / 10, 10),
                (
                    Service.dailyTaskBoxCache.dailyTaskVitalityBoxes[0].status,
                    Service.dailyTaskBoxCache.dailyTaskVitalityBoxes[0].vitality
                )
            );
        }
    }

    [Fact]
    public void A_gift_that_was_given_leaves_the_bag()
    {
        Service.VelkUpdatePackageItems([new() { itemId = "wine", count = 2 }, new() { itemId = "silk", count = 1 }]);
        // The count in the reply is what is left, not what was given: 2 becomes 1, then 0, and at
        // 0 the item leaves the list, so only the silk remains.
        foreach (int left in new[] { 1, 0 })
        {
            stage.Reply(
                "useJieYiGift",
                new UseGiftResp
                {
                    success = true,
                    giftItem = new() { giftId = "wine", count = left },
                }
            );
            Service.UseSwornGift(new() { itemId = "wine" }, null, null);
            Assert.Equal(left, Service.VelkGetPackageItemNum("wine"));
        }
        Assert.Single(Service.GetPackageItems(null));
    }

    [Fact]
    public void A_team_saved_without_skills_keeps_those_it_has()
    {
        Service.wuJCache.VelkUpdateFormation(new() { wuJiangs = ["guanyu"], wiseSkillIds = ["storm"] });
        Service.VelkChangeFormation(["zhangfei"], null, null);
        // No skills were passed, so the request must carry "storm" from the formation held.
        Assert.Equal(["storm"], stage.Sent.Single().Read<VelkChangeFormationReq>().wiseSkillIds);
    }

    [Fact]
    public void A_general_is_asked_for_once()
    {
        stage.Reply(
            "WuJiangDetail",
            new VelkWuJiang
            {
                name = "guanyu",
                detail = new() { level = 3 },
            }
        );
        Service.wuJCache.VelkUpdateFormation(new() { wuJiangs = ["", "guanyu"] });
        VelkWuJiangInitResp? window = null;
        // No general is named, so the first filled slot of the formation decides: the empty one is
        // skipped and "guanyu" is asked for.
        Service.VelkLoadInitWuJiangDetail("", r => window = r, null);
        Assert.Equal("guanyu", stage.Sent.Single().Read<VelkWuJiangReq>().wuJiangName);
        VelkWuJiang? again = null;
        // No frame follows, and the same object must come back: the second question is answered
        // from the cache.
        Service.VelkLoadWuJiangDetail("guanyu", r => again = r, null);
        Assert.Single(stage.Sent);
        Assert.Same(window!.detail, again);
        Assert.Equal("guanyu", window.wujiangs.Single().name);
    }

    [Fact]
    public void Who_has_paid_hears_of_it_once_whichever_check_brings_the_goods()
    {
        var told = new List<int>();
        Service.VelkCheckOrder(null);
        Service.VelkPay(new() { itemId = "pay_gold1" }, "7", r => told.Add(r.giftItems.Count));
        Service.VelkonPayBack("");
        // This check was sent before the payment, yet it brings the goods and so must tell the
        // payer. The later, empty one must not tell him again.
        stage.Sent[0].Answer(new VelkCheckOrderResp { success = true, giftItems = [new() { id = 1 }] });
        World.Frame();
        World.Frame();
        stage.Sent[1].Answer(new VelkCheckOrderResp());
        World.Frame();
        Assert.Equal([1], told);
    }
}
