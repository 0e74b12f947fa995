using System.Collections;
using Banners.Engine;

namespace Banners.Client;

/// <summary>The home of an idle mode: its own silver, three lent generals to raise with it, a ranking, and the next stage.</summary>
public abstract class IdleScreen : ModeScreen
{
    private const float PollSeconds = 5;

    public Label Yinbishu = null!;
    protected Label Guanqiashu = null!;

    private int silver;

    protected SceneObject? cfwCam => Figure.Camera;

    protected FigureStage Figure => field ??= new(this);

    protected static Configuration Config => ResourceManager.instance.LoadConfig();

    public static List<string> LentGenerals => [.. Enumerable.Range(1, 3).Select(number => loadValue($"guajiwujiang{number}"))];

    protected static string loadValue(string key) => Config.Text(key, "");

    public override void VelkInitOther()
    {
        hideTopWindow = true;
        Yinbishu = Labels[0];
    }

    public override void VelkDoActive() => BattleCamera.instance.Close();

    protected static void Fill<T>(VelkListBase<T> list, List<T> rows)
    {
        list.UpdateList(rows, 0, false);
        list.Reposition();
    }

    protected virtual void ShowSilver(int silver)
    {
        this.silver = silver;
        Yinbishu.Text = $"{silver}";
    }

    protected void ShowStage(int stage) => Guanqiashu.Text = Local("idle_stage", stage);

    /// <summary>The purse fills by itself while he looks on.</summary>
    protected IEnumerator WatchSilver()
    {
        while (true)
        {
            Act(AskForSilver);
            yield return Wait.Seconds(PollSeconds);
        }
    }

    protected abstract void AskForSilver();

    /// <summary>Beside everything else, and lost if it fails: the next one comes soon.</summary>
    protected static void Poll<TRequest, TReply>(string url, TRequest request, Action<TReply> onReply)
        where TRequest : class
        where TReply : class => Session.VelkHttpRequest(url, request, onReply, null, er: true, dr: true, showLoading: false);

    /// <summary>Tells him when he can't.</summary>
    protected bool CanPay(int price)
    {
        if (silver < price)
            Hint(Local(price >= IdlePrices.Beyond ? "idle_beyond" : "idle_noSilver"));
        return silver >= price;
    }

    protected void Fight(BattleLaunch launch) =>
        IntoBattle.Behind(this, () => VelkTransTo(Object, BattleTempVelkUIManager.With(launch), true, null));
}
