namespace Banners.Server;

/// <summary>A battlefield: a row of table srv_map.</summary>
/// <param name="OriginOffset">How much of the road lies behind its origin.</param>
/// <param name="Gate">The unit that its gate is; empty without one.</param>
public sealed record MapRule(string Scene, int Length, double OriginOffset, string CameraTheme, string Gate)
{
    public static MapRule Read(Table.Row row) =>
        new(row.Key["scene_".Length..], row.Int("length"), row.Number("offset"), row["camera"], row["gate"]);
}

/// <summary>A stage of any mode. Its table has the columns of srv_stage; all but needs, level and map may be left out.</summary>
public sealed record StageRule
{
    /// <summary>Unique in the game: progress and attempts are saved under it.</summary>
    public required string Key { get; init; }

    /// <summary>The two numbers that end a key such as PVE_03_07; 0 where it has none.</summary>
    public int Chapter { get; init; }
    public int Number { get; init; }

    /// <summary>Player level.</summary>
    public int Needs { get; init; }

    /// <summary>Level of its enemies.</summary>
    public int Level { get; init; }

    /// <summary>Times the life and the attack that enemies of that level have.</summary>
    public double Life { get; init; } = 1;
    public double Attack { get; init; } = 1;
    public BattleMode Mode { get; init; }
    public required MapRule Map { get; init; }
    public required List<List<Goods>> Waves { get; init; }
    public required string Boss { get; init; }

    /// <summary>Number of the told battle that stands here until the stage has been won; 0 for none.</summary>
    public int Story { get; init; }

    public int Stamina { get; init; }
    public int Attempts { get; init; }
    public int AttemptPrice { get; init; }

    public int PlayerExp { get; init; }
    public int GeneralExp { get; init; }
    public int Silver { get; init; }

    /// <summary>List of table srv_drop.</summary>
    public required string Drops { get; init; }

    /// <summary>General whose souls fall here.</summary>
    public required string Soul { get; init; }
    public required List<Goods> FirstWin { get; init; }

    public static StageRule Read(GameContent data, Table.Row row)
    {
        string Text(string column) => row.Table.Has(column) ? row[column] : "";
        int Whole(string column) => row.Table.Has(column) ? row.Int(column) : 0;
        double Share(string column) => Text(column) == "" ? 1 : row.Int(column) / 100.0;
        int FromEnd(int place) => int.TryParse(row.Key.Split('_').ElementAtOrDefault(^place), out int number) ? number : 0;
        string[] waves = Text("army") == "" ? [] : ["wave1", "wave2", "wave3"];
        return new()
        {
            Key = row.Key,
            Chapter = FromEnd(2),
            Number = FromEnd(1),
            Needs = row.Int("needs"),
            Level = row.Int("level"),
            Life = Share("life"),
            Attack = Share("attack"),
            Mode = Text("mode") == "" ? BattleMode.Campaign : Enum.Parse<BattleMode>(row["mode"]),
            Map = MapRule.Read(data["srv_map"][row["map"]]),
            Waves = [.. waves.Select(wave => data["srv_army"][row["army"]].GoodsIn(wave)).Where(wave => wave.Count > 0)],
            Boss = Text("boss"),
            Story = Whole("story"),
            Stamina = Whole("power"),
            Attempts = Whole("attempts"),
            AttemptPrice = Whole("price"),
            PlayerExp = Whole("exp"),
            GeneralExp = Whole("generalExp"),
            Silver = Whole("silver"),
            Drops = Text("drops"),
            Soul = Text("soul"),
            FirstWin = Goods.Parse(Text("gift")),
        };
    }
}
